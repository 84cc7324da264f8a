#pragma once

#include <vector>

#include "Engine/Interface/Label.h"
#include "Engine/Interface/Layout.h"
#include "Engine/Movement/Tweens.h"
#include "Engine/Objects/Reference.h"

// Small parts that several screens share.
namespace Game::Services::Ui {

// Turns for as long as it is seen.
class LoaderRotator : public Engine::AreaPart {
public:
    explicit LoaderRotator(Engine::Tweens& tweens) : m_tweens(tweens) {}

    float speed = 180;  // degrees a second; not above 0 it stands still
    RECORD(LoaderRotator);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    Engine::Tweens& m_tweens;
    Engine::Tween m_turn;
};

// "1.5", "2": at most one digit behind the point, and none that says nothing.
std::string WithOneDigit(float number);

// "x1.5" beside the coins that a player gets.
class RewardCoinsMultiplierComponent : public Engine::AreaPart {
public:
    Engine::Reference<Engine::Object> multiplierParent;
    Engine::Reference<Engine::Label> multiplierText;
    RECORD(RewardCoinsMultiplierComponent);

    void Initialize(bool isVisible) { multiplierParent->SetActive(isVisible); }
    void SetMultiplier(float multiplier);
};

// How many rewards for advertisements are left today: "3/5".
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

// Turns a window around for languages that are read from the right. The game has none yet.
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
