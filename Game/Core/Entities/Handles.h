#pragma once

#include "Game/Core/Collections/StableArray.h"

namespace Game::Board {
// The board keeps a record of everything that it shows. The rules only remember which one belongs to what.
struct CardViewEntity;
struct ContainerViewEntity;
}

namespace Game::Core::inline Entities {

struct CardEntity;
struct ContainerEntity;
struct KeyEntity;
struct LockerEntity;
struct TutorialStepEntity;

using CardHandle = IndexHandle<CardEntity>;
using ContainerHandle = IndexHandle<ContainerEntity>;
using KeyHandle = IndexHandle<KeyEntity>;
using LockerHandle = IndexHandle<LockerEntity>;
using TutorialStepHandle = IndexHandle<TutorialStepEntity>;
using CardViewHandle = IndexHandle<Board::CardViewEntity>;
using ContainerViewHandle = IndexHandle<Board::ContainerViewEntity>;

}
