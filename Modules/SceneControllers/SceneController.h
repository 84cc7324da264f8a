#pragma once

#include "Engine/Objects/Component.h"
#include "Engine/Tasks/Task.h"

namespace Velmora::SceneControllers {

// A large piece of the game that stands in the scene, such as a level being played, has two halves. This is the one in the
// scene: a component on the outermost object of a template.
class BaseControllerBehaviour : public Engine::Component {
public:
    // Called once, before the other half is handed out.
    virtual void PreInitialize() {}

    virtual void Initialize() {}
    virtual Engine::Task<> Load();
    virtual void Process() {}
    virtual Engine::Task<> Hide();
};

// The other half knows the application's services. Whoever has asked for it calls it in this order, and then releases it.
class IControllerLogic {
public:
    virtual ~IControllerLogic() = default;

    virtual void Bind(BaseControllerBehaviour& behaviour) = 0;
    virtual void Initialize() = 0;
    virtual Engine::Task<> Load() = 0;
    virtual void Process() = 0;
    virtual Engine::Task<> Hide() = 0;
};

// Passes everything on to a behaviour that has to be a TBehaviour, whatever else it is.
template <class TBehaviour>
class BaseLogicController : public IControllerLogic {
public:
    void Bind(BaseControllerBehaviour& behaviour) override {
        m_behaviour = &dynamic_cast<TBehaviour&>(behaviour);
        m_base = &behaviour;
    }
    void Initialize() override { m_base->Initialize(); }
    Engine::Task<> Load() override { return m_base->Load(); }
    void Process() override { m_base->Process(); }
    Engine::Task<> Hide() override { return m_base->Hide(); }

protected:
    TBehaviour& Behaviour() const { return *m_behaviour; }

private:
    TBehaviour* m_behaviour = nullptr;
    BaseControllerBehaviour* m_base = nullptr;
};

}
