#pragma once

#include "engine/core/World.h"

namespace foundation {

/// Sits in every scene that needs the one shared T. The first makes it from its template; a later one finds it alive
/// and removes its own object.
template <class T>
class SingletonInit : public engine::Component {
public:
    engine::Template prefab;  // of an object with a T
    bool instanceOnAwake = true;
    bool dontDestroyOnLoad = true;

    /// Null while there is none.
    static T* TryGetInstance() { return instance_.Get(); }

    void InitializeInstance() {
        engine::BuildScope building(GetWorld());
        engine::Object& copy = prefab(GetObject());
        if (dontDestroyOnLoad)
            copy.KeepAcrossScenes();
        else
            copy.SetParent(nullptr);
        instance_ = copy.Get<T>();
    }

protected:
    void OnCreate() override {
        if (!instanceOnAwake) return;
        if (TryGetInstance()) return GetObject().Destroy();
        InitializeInstance();
    }

private:
    static inline engine::Ref<T> instance_;
};

}  // namespace foundation
