#include "Modules/Isometric/Frames/FrameExecuteDriver.h"

#include "Modules/Isometric/Frames/FrameExecuteTask.h"

namespace Velmora::Isometric::inline Frames {

void FrameExecuteDriver::Add(std::shared_ptr<FrameExecuteTask> task) {
    (m_isTicking ? m_pending : m_tasks).push_back(std::move(task));
}

void FrameExecuteDriver::Tick(float seconds) {
    m_isTicking = true;
    for (size_t i = m_tasks.size(); i-- > 0;) {
        if (!m_tasks[i]->Step(seconds, m_errors)) m_tasks.erase(m_tasks.begin() + static_cast<std::ptrdiff_t>(i));
    }
    m_isTicking = false;
    m_tasks.insert(m_tasks.end(), m_pending.begin(), m_pending.end());
    m_pending.clear();
}

}
