#pragma once

#include "Engine/Events/Signal.h"
#include "Engine/Objects/Component.h"
#include "Modules/Input/VibrationService.h"

// Beside a Button in a template: what happens when it is pressed, whatever else it does.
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

// Opens a web page.
class WebRedirectionButton : public Engine::Component {
public:
    std::string defaultUrl;
    RECORD(WebRedirectionButton);

    // From now on this one. Empty leads to the usual page again.
    void SetUrl(std::string url) { m_runtimeUrl = std::move(url); }

protected:
    void OnAwake() override;

private:
    std::string m_runtimeUrl;
    Engine::Subscription m_clicked;
};

}
