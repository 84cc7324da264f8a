#pragma once

#include "Engine/Frame/Frame.h"
#include "Modules/Isometric/Frames/FrameExecuteDriver.h"

namespace Velmora::Isometric::inline Frames {

// Runs the tasks of an application with its frames, in real time: they go on while the game stands still.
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
