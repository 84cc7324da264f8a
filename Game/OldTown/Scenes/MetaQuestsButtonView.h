/*
 * Feeds a title label and a progress bar. Setup fills both, and ChangeProgressAsync later hands
 * the bar a new value.
 */
#pragma once

#include "Engine/Interface/Button.h"
#include "Game/Services/Interface/Ui/ProgressBarComponent.h"

namespace Game::OldTown {

class MetaQuestsButtonView : public Engine::Component {
public:
    Engine::Reference<Engine::Label> title;
    Engine::Reference<Services::Ui::ProgressBarComponent> progressBar;
    Engine::Reference<Engine::Button> button;
    RECORD(MetaQuestsButtonView);

    void Setup(const std::string& titleKey, int32_t actualValue, int32_t maxValue) {
        title->SetTextByKey(titleKey);
        progressBar->Setup(actualValue, maxValue);
    }
    Engine::Task<> ChangeProgressAsync(int32_t newValue, Engine::CancellationToken token) {
        /* Returns the bar's own task, so whoever awaits it waits for the bar itself. */
        return progressBar->ChangeProgressAsync(newValue, std::move(token));
    }
};

}
