#pragma once

#include "Platform/Haptics/Haptics.h"

namespace Velmora::Input {

using Platform::VibrationType;

class IVibrationService {
public:
    virtual ~IVibrationService() = default;
    virtual bool IsEnabled() const = 0;
    virtual void Play(VibrationType type) = 0;
    virtual void SetEnabled(bool isEnabled) = 0;
};

class VibrationAdapter : public IVibrationService {
public:
    explicit VibrationAdapter(Platform::Haptics& haptics) : m_haptics(haptics) {}

    bool IsEnabled() const override { return m_isEnabled; }
    void Play(VibrationType type) override {
        if (m_isEnabled) m_haptics.Play(type);
    }
    void SetEnabled(bool isEnabled) override { m_isEnabled = isEnabled; }

private:
    Platform::Haptics& m_haptics;
    bool m_isEnabled = true;
};

}
