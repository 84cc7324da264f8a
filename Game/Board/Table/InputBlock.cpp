#include "Game/Board/Table/InputBlock.h"

#include <algorithm>

#include "Game/Services/Interface/Windows/Contracts/IGameWindowView.h"

namespace Game::Board {

void InputBlock::BlockWhile(std::function<bool()> isBusy) {
    if (!isBusy()) return;
    if (!IsOn()) {
        m_window.LockUI("Board", true);
        m_update = m_frame.OnPhase(Engine::FramePhase::LateUpdate, [this] { Update(); });
    }
    m_reasons.push_back({std::move(isBusy), m_frame.Time() + Longest});
}

void InputBlock::End() {
    if (!IsOn()) return;
    m_reasons.clear();
    m_window.LockUI("Board", false);
    m_update.End();
}

void InputBlock::Update() {
    const auto isOver = [this](const Reason& reason) { return m_frame.Time() >= reason.end || !reason.isBusy(); };
    if (std::ranges::all_of(m_reasons, isOver)) return End();
    std::erase_if(m_reasons, isOver);
}

}
