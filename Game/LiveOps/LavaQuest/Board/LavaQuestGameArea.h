#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Interface/Area.h"
#include "Engine/Movement/Tweens.h"
#include "Engine/Objects/Handle.h"
#include "Engine/Tasks/TaskScope.h"
#include "Game/LiveOps/LavaQuest/Board/LavaQuestFormation.h"
#include "Game/LiveOps/LavaQuest/LavaQuestAnimationData.h"

namespace Game::LiveOps::LavaQuest {

// The board of the quest, a lake of lava behind the quest's window. It shows the rocks that lead to the prize, and the
// players on the nearest rock. After each step, the rocks move nearer, so that the players stay in front.
class LavaQuestGameArea : Engine::ServiceUser {
public:
    LavaQuestGameArea(Engine::Container& services, Engine::Object& parent);
    ~LavaQuestGameArea();

    // Shows the board as it is before the animation of `data`. `prize` may contain markup. If it is empty, the sign
    // with the prize is hidden.
    void Initialize(const LavaQuestAnimationData& data, const std::string& playerIcon, const std::string& prize);

    // Plays the animation of `data`. After a won step, this is only the first part. It ends while players are still
    // leaping, so that the window can already change its counters. PlaySinkAnimation plays the second part.
    Engine::Task<> PlayAnimation(LavaQuestAnimationData data);
    Engine::Task<> PlaySinkAnimation(LavaQuestAnimationData data);
    void KillAnimations();

    // Shows one part in front of the window while the tutorial explains it.
    enum class Part : uint8_t { Crowd, Rocks, Prize, Nothing };
    void Highlight(Part part);

private:
    using Icon = Engine::Handle<Engine::Object>;
    struct Fall {
        Icon icon;
        Vector2 target;
        double delay = 0;
    };

    Engine::Object& Find(const char* name) const { return *m_root->Find(name); }
    Vector2 PlaceOf(const char* name) const { return Find(name).Get<Engine::Area>()->offset; }
    std::vector<LavaQuestBotSlotAssignment> Formation(int32_t count, int32_t seed) const;

    Icon CreateIcon(const std::string& picture, Vector2 position, bool isPlayer);
    void Sort(std::span<const Icon> icons, std::span<const LavaQuestBotSlotAssignment> places) const;
    void PlaceRocks(float nearest);

    void LeapToNextRock(const LavaQuestAnimationData& data);
    void LeapToPrize(const LavaQuestAnimationData& data);
    Engine::Task<> Jump(Icon icon, Vector2 target, float scale, double delay, bool isPlayer);
    // Removes the fallen bots from `m_bots`.
    void DropIntoLava(std::vector<Icon> icons, int32_t seed);
    Engine::Task<> Drop(Fall fall);
    Engine::Task<> SinkRock(int32_t rock, size_t drops);
    void FlyTo(Icon icon, Vector2 target, float scale, float seconds, float arcHeight) const;

    Engine::Frame& m_frame = Get();
    Engine::Tweens& m_tweens = Get();
    const Engine::Handle<Engine::Object> m_root;
    std::vector<Icon> m_rocks;
    std::vector<Icon> m_bots;
    Icon m_player;
    Engine::TaskScope m_moving;
};

}
