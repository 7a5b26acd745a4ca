#include "games/english/sound/AudioDownloader.h"

#include "backend/requests/RequestCaller.h"
#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/Sounds.h"
#include "engine/web/WebClient.h"
#include "foundation/log/Logger.h"

namespace english {
using namespace engine;
using foundation::Logger;

AudioDownloader::Clip AudioDownloader::FindBuiltIn(const std::string& sound) const {
    World& world = GetWorld();
    const auto file = world.System<Folders>().content / "sounds" / (sound + ".ogg");
    return world.System<Files>().Exists(file) ? world.System<Sounds>().Get(sound) : nullptr;
}

Routine<AudioDownloader::Clip> AudioDownloader::DownloadClip(std::string file) {
    const auto* server = backend::RequestCaller::Instance();
    if (!server) co_return nullptr;
    WebRequest request = WebRequest::Get(server->Servers().GetFileFromS3 + file);
    request.DecodeSound();
    WebCall call = GetWorld().System<WebClient>().Send(std::move(request));
    for (float last = 0; !call.Done(); co_await NextFrame())
        if (std::exchange(last, call.Progress()) != last) OnProgress.Raise(last);
    OnProgress.Raise(1);
    Logger::Log(this, "Song download operation finished - result: " +
                          (call.Result().Ok() ? std::string("Success") : call.Result().error));
    if (!call.Result().Ok()) co_return nullptr;
    co_return call.Result().Decoded<Clip>();
}

Routine<AudioDownloader::Clip> AudioDownloader::GetWord(std::string word) {
    if (Clip clip = FindBuiltIn("english-words/" + word)) co_return clip;
    co_return co_await DownloadClip("EnglishVocab/" + word + ".ogg");
}

Routine<AudioDownloader::Clip> AudioDownloader::GetSong(std::string lesson, std::string trackLink) {
    constexpr double kLongestPause = 30;  // seconds
    Clip song = FindBuiltIn("english-songs/" + lesson);
    for (double pause = 1; !song; pause = std::min(2 * pause, kLongestPause)) {
        Logger::Log(this, "Starting new music download.");
        song = co_await DownloadClip(trackLink);
        if (song) break;
        Logger::Log(this, "Download failed, trying again...");
        co_await RealSeconds(pause);
    }
    Logger::Log(this, "Loading downloaded music clip.");
    co_return song;
}

}  // namespace english
