#pragma once

#include "Engine/Objects/World.h"
#include "Game/Services/Interface/LiveOps/ChestPictures.h"
#include "Game/Services/Interface/LiveOps/IWinStreakService.h"
#include "Game/Services/Interface/Windows/Window.h"

namespace Game::Losing {

// Warns the player that giving up or restarting the level ends the win streak: the streak's golden keys turn pale one
// after another, in a loop. The template is Losing/StreakRunsOut.
class WinStreakProgressAnimation : public BaseView {
public:
    void Show(const Services::LiveOps::StageProgressInfo& stage) {
        m_chest->SetSprite(Services::LiveOps::ChestPicture(stage.chestID));
        constexpr int32_t MostKeys = 6;
        const int32_t count = std::clamp(stage.resourceInfo.currentProgress, 1, MostKeys);
        for (int32_t key = 1; key <= count; ++key) {
            auto& place = Add<BaseView>(*m_bar, "Losing/StreakKey").Owner();
            const float part = static_cast<float>(key) / static_cast<float>(count);
            place.Get<Engine::Area>()->anchor = {{part, 0.5f}, {part, 0.5f}};
            m_keys.push_back({part, &place});
        }
        m_running = AnimateProgressDepletionAsync();
    }

private:
    Task<> AnimateProgressDepletionAsync() {
        constexpr double DepletionSeconds = 3, RestartDelay = 0.3;
        while (true) {
            for (double elapsed = 0; elapsed < DepletionSeconds; elapsed += World().Frame().Delta()) {
                ShowProgress(1 - static_cast<float>(elapsed / DepletionSeconds));
                co_await Seconds(0);
            }
            ShowProgress(0);
            co_await Seconds(RestartDelay);
        }
    }
    void ShowProgress(float part) {
        constexpr float AllRed = 0.5f;
        m_golden->anchor.max.x = m_red->anchor.max.x = part;
        m_redPicture->color.a = std::clamp((1 - part) / (1 - AllRed), 0.0f, 1.0f);
        for (const auto& [place, key] : m_keys) key->Find("Lit")->SetActive(place <= part + 0.01f);
    }

    struct Key {
        float place;
        Object* object;
    };

    Control<Image> m_chest{this, "Chest"};
    Control<Object> m_bar{this, "Bar"};
    Control<Engine::Area> m_golden{this, "Golden"};
    Control<Engine::Area> m_red{this, "Red"};
    Control<Image> m_redPicture{this, "Red"};
    std::vector<Key> m_keys;
    Task<> m_running;
};

}
