#pragma once

#include "Engine/Interface/ScrollView.h"
#include "Game/Services/Foundation/Configuration/Sections/LiveOps.h"

namespace Game::Services::Widgets {

// The strip that shows one column of buttons. If there are more than `maxSlots` buttons, an arrow is visible:
// `arrowTop` if the player has scrolled to the end, otherwise `arrowBottom`.
class WidgetColumnView : public Engine::Component, public Engine::IResized {
public:
    static constexpr bool NeedsPlace = true;

    Engine::Reference<Engine::Area> window;  // the visible part of the strip
    Engine::Reference<Engine::ScrollView> scrollRect;
    Engine::Reference<Engine::Object> content;
    Engine::Reference<Engine::Object> arrowBottom;
    Engine::Reference<Engine::Object> arrowTop;
    float slotHeight = 216;
    RECORD(WidgetColumnView);

    void Show(int32_t totalActive, int32_t maxSlots, Configuration::OverflowMode overflowMode);
    void OnResized() override;

protected:
    void OnAwake() override;

private:
    void ShowArrows();

    Engine::Subscription m_scrolled;
    int32_t m_totalActive = 0;
    int32_t m_maxSlots = 0;
    Configuration::OverflowMode m_overflowMode = Configuration::OverflowMode::Clamp;
};

}
