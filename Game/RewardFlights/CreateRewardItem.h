#pragma once

#include <stdexcept>

#include "Engine/Tasks/Cancellation.h"
#include "Game/Services/Foundation/Rewards/Reward.h"
#include "Modules/Assets/AssetType.h"

namespace Game::RewardFlights {

template <class TView>
TView& CreateRewardItem(const Velmora::Assets::ObjectTemplate* prefab, const Engine::Handle<Engine::Object>& parent,
                        Services::Rewards::RewardType reward) {
    const auto type = [reward] { return "rewardType='" + std::string(Engine::NameOf(reward)) + "'"; };
    if (!prefab) throw std::runtime_error("No prefab found for " + type() + ". Check defaultPrefab / entry links.");
    if (!parent) throw Engine::Cancelled();
    Engine::Object& item = prefab->Create(*parent);
    item.SetActive(true);
    if (auto* view = item.Get<TView>()) return *view;
    item.Destroy();
    throw std::runtime_error("Instantiated reward for " + type() + " has no RewardItemView component.");
}

}
