/*
 * Gives each kind of entity its own handle type; forward declarations suffice, so the entity
 * headers can include this one without a cycle.
 */
#pragma once

#include "Game/Core/Collections/StableArray.h"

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

}
