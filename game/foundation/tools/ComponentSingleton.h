#pragma once

#include "engine/device/Log.h"
#include "engine/objects/Component.h"
#include "engine/objects/Scenes.h"

// Base of a component that is always available: it is found in the scene, or created.
//     class CallbackPool : public ComponentSingleton<CallbackPool>      CallbackPool::instance()->initialize()
template <class T>
class ComponentSingleton : public Component {
public:
    static Ref<T> instance() {
        if (m_Instance) return m_Instance;
        m_Instance = Scenes::FindFirst<T>();
        if (!m_Instance) {
            Log::Info("No instance of " + ClassInfo::Of<T>().name + ", a temporary one is created.");
            return SceneObject::Create("Temp Instance of " + ClassInfo::Of<T>().name)
                ->template Add<T>();  // WhenWoken makes it the instance
        }
        m_Instance->Init();  // it was found before it woke, and WhenWoken won't do this again
        return m_Instance;
    }

    virtual void Init() {}

    void WhenWoken() override {
        if (m_Instance) return;
        m_Instance = static_cast<T*>(this);
        Init();
    }
    void WhenQuitting() override { m_Instance = nullptr; }

protected:
    static inline Ref<T> m_Instance;
};
