#pragma once

#include "Engine/Frame/Frame.h"
#include "Modules/Isometric/Frames/FrameExecuteDriver.h"

namespace Velmora::Isometric::inline Frames {

// Uses unscaled time, so that the tasks continue while the game is paused.
class PlayModeExecuteDriver : public FrameExecuteDriver {
public:
    explicit PlayModeExecuteDriver(Engine::Frame& frame)
        : FrameExecuteDriver(frame.Errors()), m_pump(frame.OnPhase(Engine::FramePhase::Update, [this, &frame] {
              if (HasWork()) Tick(static_cast<float>(frame.Delta(Engine::TimeKind::Unscaled)));
          })) {}

private:
    Engine::Subscription m_pump;
};

}
