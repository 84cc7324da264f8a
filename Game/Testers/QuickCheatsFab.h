#pragma once

#include "Engine/Events/Signal.h"
#include "Engine/Interface/Area.h"

namespace Game::Testers {

// The button that opens and closes the strip of QuickCheatsOverlay.
class QuickCheatsFab : public Engine::Component, public Engine::IPointerDrag, public Engine::IPointerClick {
public:
    Engine::Signal<> Clicked;

    float DragThreshold() const override { return 8; }
    void OnBeginDrag(const Engine::Pointer&) override {}
    void OnDrag(const Engine::Pointer& pointer) override {
        const auto place = Owner().Parent()->WorldMatrix().Inverse();
        Owner().Get<Engine::Area>()->offset += place * pointer.position - place * (pointer.position - pointer.moved);
    }
    void OnEndDrag(const Engine::Pointer&) override {}
    void OnPointerClick(const Engine::Pointer&) override { Clicked.Fire(); }
};

}
