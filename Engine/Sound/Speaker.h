#pragma once

#include <cstdint>

namespace Engine::Sound {

class Mixer;

// Lets a mixer be heard. On a machine without a loudspeaker it stays silent, which is no error.
class Speaker {
public:
    // The mixer has to outlive its speaker.
    explicit Speaker(Mixer& mixer);
    ~Speaker();

    Speaker(const Speaker&) = delete;
    Speaker& operator=(const Speaker&) = delete;

    bool IsOpen() const { return m_device != 0; }

    // While the player is elsewhere nothing sounds and nothing goes on; afterwards all of it does.
    void Pause();
    void Resume();

private:
    bool m_hasSystem = false;
    std::uint32_t m_device = 0;
};

}
