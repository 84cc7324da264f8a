#pragma once

#include "Engine/Frame/Frame.h"

namespace Game::Services::Time {

// Measures game time in seconds.
class SimpleStopWatch {
public:
    explicit SimpleStopWatch(const Engine::Frame& frame) : m_frame(frame), m_start(frame.Time()) {}

    double ElapsedTime() const { return m_elapsed + (m_isPaused ? 0 : m_frame.Time() - m_start); }

    void Reset() { SetElapsedTime(0); }
    void SetElapsedTime(double seconds) {
        m_elapsed = seconds;
        m_start = m_frame.Time();
    }

    void Pause(bool isPaused) {
        SetElapsedTime(ElapsedTime());
        m_isPaused = isPaused;
    }

private:
    const Engine::Frame& m_frame;
    double m_elapsed = 0;
    double m_start;
    bool m_isPaused = false;
};

}
