#pragma once

#include "Engine/Interface/ScrollView.h"
#include "Game/Services/Foundation/Configuration/Sections/LiveOps.h"

namespace Game::Services::Widgets {

// The strip in which the buttons of one side of the main screen stand. As many as there are slots are seen at once. An arrow
// tells that there are more below, another one that these are the last.
class WidgetColumnView : public Engine::Component, public Engine::IResized {
public:
    static constexpr bool NeedsPlace = true;

    Engine::Reference<Engine::Area> window;  // what is seen, as high as its slots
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
