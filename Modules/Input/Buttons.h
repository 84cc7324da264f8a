#pragma once

#include "Engine/Events/Signal.h"
#include "Engine/Objects/Component.h"
#include "Modules/Input/VibrationService.h"

// Components that add an effect to the Button of the same object.
namespace Velmora::Input {

class ButtonWithVibration : public Engine::Component {
public:
    VibrationType vibrationType = VibrationType::RigidImpact;
    bool enabledVibration = true;
    RECORD(ButtonWithVibration);

protected:
    void OnAwake() override;

private:
    Engine::Subscription m_clicked;
};

class WebRedirectionButton : public Engine::Component {
public:
    std::string defaultUrl;
    RECORD(WebRedirectionButton);

    // Replaces `defaultUrl`. An empty text restores it.
    void SetUrl(std::string url) { m_runtimeUrl = std::move(url); }

protected:
    void OnAwake() override;

private:
    std::string m_runtimeUrl;
    Engine::Subscription m_clicked;
};

}
