#pragma once

#include <functional>
#include <optional>
#include <string>

#include "Engine/Frame/Frame.h"
#include "Engine/Tasks/TaskScope.h"

namespace Platform {

// Whether the player has to be asked for consent, and whether that was done.
enum class ConsentFormStatus : int32_t { Unknown, NotRequired, Required, Obtained };

struct ConsentRequestParameters {
    bool isUnderAgeOfConsent = false;
};

// Asks the player for consent to the use of their data, where the law requires it, and remembers the answer.
class ConsentSdk {
public:
    // Receives an error message, or nothing on success.
    using Done = std::function<void(const std::optional<std::string>& error)>;

    virtual ~ConsentSdk() = default;
    // Finds out over the network whether the player has to be asked.
    virtual void Update(const ConsentRequestParameters& parameters, Done done) = 0;
    // Calls `done` when the player has closed the form, or at once if there is no form to show.
    virtual void LoadAndShowConsentFormIfRequired(Done done) = 0;
    virtual ConsentFormStatus Status() const = 0;
    virtual bool CanRequestAds() const = 0;
    virtual void Reset() = 0;
};

// By default no consent is required. If `isRequired` is set, the player is asked and always agrees.
class ConsentStandIn : public ConsentSdk {
public:
    explicit ConsentStandIn(Engine::Frame& frame) : m_frame(frame), m_work(frame.Errors()) {}

    void Update(const ConsentRequestParameters& parameters, Done done) override {
        lastParameters = parameters;
        m_work.Run(AnswerAfter(updateSeconds, std::move(done), [this] {
            if (status == ConsentFormStatus::Unknown) {
                status = isRequired ? ConsentFormStatus::Required : ConsentFormStatus::NotRequired;
            }
        }));
    }
    void LoadAndShowConsentFormIfRequired(Done done) override {
        const bool isAsked = status == ConsentFormStatus::Required;
        m_work.Run(AnswerAfter(isAsked ? formSeconds : 0, std::move(done), [this, isAsked] {
            if (isAsked) status = ConsentFormStatus::Obtained;
        }));
    }
    ConsentFormStatus Status() const override { return status; }
    bool CanRequestAds() const override {
        return status == ConsentFormStatus::NotRequired || status == ConsentFormStatus::Obtained;
    }
    void Reset() override { status = ConsentFormStatus::Unknown; }

    bool isRequired = false;
    double updateSeconds = 0;
    double formSeconds = 0;  // how long the player reads the form
    std::optional<std::string> error;
    ConsentFormStatus status = ConsentFormStatus::Unknown;
    ConsentRequestParameters lastParameters;

private:
    Engine::Task<> AnswerAfter(double seconds, Done done, std::function<void()> succeed) {
        co_await m_frame.Seconds(seconds, {}, Engine::TimeKind::Real);
        if (!error) succeed();
        done(error);
    }

    Engine::Frame& m_frame;
    Engine::TaskScope m_work;
};

}
