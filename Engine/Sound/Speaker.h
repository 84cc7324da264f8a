#pragma once

#include <cstdint>

namespace Engine::Sound {

class Mixer;

// Without an audio device, the speaker stays silent and reports no error.
class Speaker {
public:
    // The mixer has to outlive its speaker.
    explicit Speaker(Mixer& mixer);
    ~Speaker();

    Speaker(const Speaker&) = delete;
    Speaker& operator=(const Speaker&) = delete;

    bool IsOpen() const { return m_device != 0; }

    void Pause();
    void Resume();

private:
    bool m_hasSystem = false;
    std::uint32_t m_device = 0;
};

}
