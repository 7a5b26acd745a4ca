#include "hub/scenes/Scenery.h"

#include "engine/core/World.h"
#include "engine/motion/Shakes.h"
#include "engine/show/Canvas.h"
#include "engine/show/Picture.h"
#include "engine/sound/Speaker.h"
#include "hub/world/Door.h"
#include "hub/world/NearbyPictures.h"
#include "hub/world/SpaceSoundObject.h"
#include "ui/SoundEffects.h"

namespace hub {
using namespace engine;

Object& AddPlace(Object& parent, const char* name, const Piece& piece, int order) {
    Object& object = parent.Add(name);
    const Vec2 size = Vec2{piece.width, piece.height} / kPixels;
    const Vec2 corner = AtPixel(piece.x, piece.y + piece.height);
    object.GetTransform().SetPivot(piece.pivot).SetSize(size).SetPosition(corner + size * piece.pivot);
    Picture& picture = object.Add<Picture>();
    picture.SetOrder(order);
    picture.SetAlpha(0);
    return object;
}

Object& AddPiece(Object& parent, const Piece& piece, int order) {
    const std::string name = piece.picture;
    Object& object = AddPlace(parent, name.substr(name.find('/') + 1).c_str(), piece, order);
    Picture& picture = *object.Get<Picture>();
    if (auto* nearby = parent.GetInParents<NearbyPictures>())
        nearby->Add(picture, name, piece.x / kPixels, (piece.x + piece.width) / kPixels);
    else
        picture.SetSprite(name);
    picture.SetAlpha(1);
    picture.touchable = false;
    return object;
}

Surprise& AddSurprise(Object& parent, const Gesture& gesture, const std::string& sound) {
    Surprise& surprise = parent.Add("Surprise").Add<Surprise>();
    surprise.gesture = gesture;
    surprise.sound = sound;
    return surprise;
}

void AnswerKnocks(Door& door, Object& thing) {
    door.OnKnock.Add(thing, [&thing] {
        PunchScale(thing, {0.04f, 0.04f}, 0.4, {.vibrations = 4});
        thing.GetWorld().System<ui::SoundEffects>().Play("hall/knock");
    });
}

Object& MakeTouchable(Object& piece) {
    Picture& picture = *piece.Get<Picture>();
    picture.touchable = true;
    picture.touchSize = Canvas::kFingertip / kPixels;
    return piece;
}

void AddMusic(Object& place, const std::string& sound, float reach) {
    SpaceSoundObject& music = place.Add<SpaceSoundObject>();
    music.source = place.Add<Speaker>().SetSound(sound, "hall");
    music.source->SetLoop(true);
    music.reach = reach;
}

}  // namespace hub
