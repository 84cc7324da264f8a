#pragma once

#include "Engine/Interface/Label.h"
#include "Engine/Movement/Tweens.h"
#include "Engine/Objects/Reference.h"
#include "Engine/Tasks/Task.h"

namespace Game::Services::Ui {

class ProgressBarComponent : public Engine::AreaPart {
public:
    explicit ProgressBarComponent(Engine::Tweens& tweens) : m_tweens(tweens) {}

    float progressAnimationDuration = 1;  // seconds
    Engine::Reference<Engine::Area> fill;
    Engine::Reference<Engine::Label> text;
    RECORD(ProgressBarComponent);

    void Setup(int32_t actualValue, int32_t maxValue);
    Engine::Task<> ChangeProgressAsync(int32_t newValue, Engine::CancellationToken token = {});

private:
    void Show(float value);

    Engine::Tweens& m_tweens;
    float m_value = 0;
    float m_maximum = 1;
};

}
