#pragma once

#include "engine/data/Json.h"

namespace tilematch {

enum class AudioType { Music, Sound };

/// How loud each type is in this game: [{"AudioType":0,"Volume":1.0},…]. One that is missing is at 1.
struct AudioSave {
    engine::Json VolumeDatas = engine::Json::array();

    template <class F>
    void EachField(F field) {
        field("VolumeDatas", VolumeDatas);
    }
};

}  // namespace tilematch
