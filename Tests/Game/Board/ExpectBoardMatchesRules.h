#pragma once

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

#include "Game/SingleLevel/LevelInPlay.h"

namespace Game::Board {

// All animations must have ended before the call.
inline void ExpectBoardMatchesRules(SingleLevel::LevelInPlay& level, const std::string& when) {
    const Core::LogicWorld& world = level.Rules().World();
    Tabletop& table = level.Board().Table();
    EXPECT_FALSE(table.IsBlocked()) << when;
    EXPECT_TRUE(level.Board().World().cardsToMove.empty()) << when;

    for (uint16_t i = 0; i < world.cardEntities.Length(); ++i) {
        const Core::CardEntity& entity = world.cardEntities[i];
        const Card& card = table.CardOf({i});
        const std::string name = world.cardMap.IdOf({i}) + " " + when;
        EXPECT_FALSE(level.Board().World().cardViewEntities[i].isHeldBack) << name;
        if (entity.logicalState == Core::CardState::Invisible) EXPECT_FALSE(card.IsVisible()) << name;
        if (entity.HasFlag(Core::CardState::Available)) EXPECT_TRUE(card.IsVisible()) << name;
        if (!card.IsVisible()) continue;
        const Engine::Object& body = card.body->Owner();
        EXPECT_LT(Distance(body.WorldPosition(), card.Owner().WorldPosition()), 0.01f) << name;
        EXPECT_NEAR(body.WorldMatrix().Direction({1, 1}).Length(), std::sqrt(2.0f), 0.01f) << name;
    }
    const auto& waste = world.containerEntities[Core::LogicWorld::WasteID].cardList;
    for (size_t i = waste.size() - std::min<size_t>(waste.size(), 3); i < waste.size(); ++i) {
        EXPECT_EQ(SideOf(table.CardOf(waste[i]).State()), i + 1 == waste.size() ? CardSide::Front : CardSide::Edge)
            << world.cardMap.IdOf(waste[i]) << " " << when;
    }
    for (const Core::ContainerHandle stackID : world.playStackContainerEntities) {
        EXPECT_FALSE(table.IsMoving(stackID)) << when;
        int position = 0;
        for (const Core::CardHandle cardID : world.containerEntities[stackID].cardList) {
            const std::string name = world.cardMap.IdOf(cardID) + " " + when;
            const Card& card = table.CardOf(cardID);
            EXPECT_LT(Distance(card.picture->WorldPosition(), table.PositionOf(stackID, position++)), 0.01f) << name;
            EXPECT_EQ(SideOf(card.State()), SideOf(world.cardEntities[cardID].logicalState)) << name;
        }
    }
}

}
