#include "shell/video/BaseVideoPlayer.h"

#include "backend/requests/RequestCaller.h"
#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/show/Picture.h"
#include "engine/video/VideoPlayer.h"
#include "engine/web/WebClient.h"
#include "foundation/helpers/AppVersion.h"
#include "foundation/helpers/Extensions.h"
#include "foundation/settings/GlobalSettings.h"

namespace shell {
using namespace engine;

void BaseVideoPlayer::OnCreate() {
    player->onPrepared.Add(*this, [this] {
        player->Play();
        OnVideoPlay.Raise();
    });
    player->onEnd.Add(*this, [this] {
        OnVideoEnd.Raise();
        if (!loop) Stop();
    });
    player->onError.Add(*this, &BaseVideoPlayer::Fail);
}

void BaseVideoPlayer::PlayFile(const std::filesystem::path& film) {
    player->loop = loop;
    player->Prepare(film);
}

void BaseVideoPlayer::Fail(const std::string& error) {
    OnVideoError.Raise(error);
    OnVideoEnd.Raise();
}

void BaseVideoPlayer::Stop() {
    player->Stop();
    OnVideoStop.Raise();
}

void LocalVideo::Play() { PlayFile(GetWorld().System<Folders>().content / "films" / (clip + ".mp4")); }

void VideoStreamer::Play() {
    const auto film = GetWorld().System<Folders>().cache / "films" / foundation::AppVersion() / (videoName + ".mp4");
    GetWorld().System<Files>().Exists(film) ? PlayFile(film) : Download(film);
}

void VideoStreamer::Stop() {
    download_ = {};
    BaseVideoPlayer::Stop();
}

std::string VideoStreamer::GetURL() const {
    return backend::RequestCaller::Instance()->Servers().GetFileFromS3 + "VideoAssets/" + foundation::AppVersion() +
           "/" + foundation::GlobalSettings::Current().Region + "/" + videoName + ".mp4";
}

void VideoStreamer::Download(const std::filesystem::path& film) {
    constexpr double kBetweenTries = 3;
    WebRequest request = WebRequest::Get(GetURL());
    request.saveAs = film;
    download_ = GetWorld().System<WebClient>().Send(std::move(request), [=, this](WebResult& result) {
        if (result.Ok()) return PlayFile(film);
        if (result.kind != WebResult::Kind::ConnectionError) return Fail(result.error);
        foundation::Extensions::Delay(*this, kBetweenTries, [=, this] { Download(film); });
    });
}

VideoPlayer& AddVideo(Object& parent) {
    BuildScope building(parent.GetWorld());
    Object& place = parent.Add("Video");
    place.GetTransform().Stretch();
    Picture& screen = place.Add<Picture>();
    screen.SetMode(Picture::Mode::Cover).SetAlpha(0);
    screen.touchable = false;
    return place.Add<VideoPlayer>();
}

}  // namespace shell
