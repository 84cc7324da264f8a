#pragma once

#include <vector>

#include "Engine/Interface/Label.h"
#include "Engine/Interface/Layout.h"
#include "Engine/Movement/Tweens.h"
#include "Engine/Objects/Reference.h"

namespace Game::Services::Ui {

class LoaderRotator : public Engine::AreaPart {
public:
    explicit LoaderRotator(Engine::Tweens& tweens) : m_tweens(tweens) {}

    float speed = 180;  // degrees per second; 0 or less: no rotation
    RECORD(LoaderRotator);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Engine::Tweens& m_tweens;
    Engine::Tween m_turn;
};

// Rounds to one decimal place, and omits it if it is 0: "1.5", "2".
std::string WithOneDigit(float number);

class RewardCoinsMultiplierComponent : public Engine::AreaPart {
public:
    Engine::Reference<Engine::Object> multiplierParent;
    Engine::Reference<Engine::Label> multiplierText;
    RECORD(RewardCoinsMultiplierComponent);

    void Initialize(bool isVisible) { multiplierParent->SetActive(isVisible); }
    void SetMultiplier(float multiplier);
};

// Shows how many rewarded ads are left today: "3/5".
class RewardedButtonLimitationView : public Engine::AreaPart {
public:
    Engine::Reference<Engine::Object> limitationRoot;
    Engine::Reference<Engine::Label> limitRewardText;
    RECORD(RewardedButtonLimitationView);

    void SetVisible(bool isVisible);
    void Setup(int32_t remainingAmount, int32_t limitAmount);

private:
    void Refresh();
    bool m_isVisible = true;
    int32_t m_remainingAmount = 0;
};

// Mirrors a window for languages that are written from right to left. The game does not support any yet.
class RightToLeftUIAdapter : public Engine::AreaPart {
public:
    Engine::Reference<Engine::Area> closeButton;
    std::vector<Engine::Reference<Engine::RowLayout>> horizontalLayoutGroups;
    std::vector<Engine::Reference<Engine::Label>> texts;
    RECORD(RightToLeftUIAdapter);

    void Adapt();
    void AdaptCloseButton();
    void AdaptHorizontalLayoutGroups();
    void AdaptTexts();
};

}
