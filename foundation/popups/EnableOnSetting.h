#pragma once

#include "engine/core/Object.h"

namespace foundation {

/// Lets its object be there only when a setting says so, asked once when it comes to life.
class EnableOnSetting : public engine::Component {
protected:
    virtual bool Setting() = 0;

    void OnCreate() override { GetObject().SetActive(Setting()); }
};

}  // namespace foundation
