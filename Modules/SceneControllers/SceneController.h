#pragma once

#include "Engine/Objects/Component.h"
#include "Engine/Tasks/Task.h"

namespace Velmora::SceneControllers {

// A controller is a large unit of the game, such as a running level. It consists of a behaviour and a logic. The
// behaviour is a component on the root object of the controller's template.
class BaseControllerBehaviour : public Engine::Component {
public:
    // Called once, before ControllerService returns the logic.
    virtual void PreInitialize() {}

    virtual void Initialize() {}
    virtual Engine::Task<> Load();
    virtual void Process() {}
    virtual Engine::Task<> Hide();
};

// The part of a controller that uses the application's services. ControllerService calls Bind. The code that has
// requested the controller calls the other functions in this order, and then releases the controller.
class IControllerLogic {
public:
    virtual ~IControllerLogic() = default;

    virtual void Bind(BaseControllerBehaviour& behaviour) = 0;
    virtual void Initialize() = 0;
    virtual Engine::Task<> Load() = 0;
    virtual void Process() = 0;
    virtual Engine::Task<> Hide() = 0;
};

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
