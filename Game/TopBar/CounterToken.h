#pragma once

#include "Engine/Events/DisposableAction.h"
#include "Game/Services/Interface/TopBar/HoodCounterView.h"
#include "Game/Services/Interface/UiTokens/UiTokensService.h"

namespace Game::TopBar {

// Registers the counter as a UiToken, so that flying rewards find it by its id.
inline Engine::DisposableAction AddToken(Services::UiTokens::UiTokensService& tokens, std::string_view id,
                                         Services::TopBar::HoodCounterView& view) {
    const auto activity = tokens.CurrentActivity();
    if (!activity) return {};
    activity->Add({std::string(id), view.IncrementAnimationTarget()});
    return Engine::DisposableAction([&tokens, added = std::weak_ptr(activity), id] {
        if (const auto open = added.lock(); open && open == tokens.CurrentActivity()) open->Remove(id);
    });
}

}
