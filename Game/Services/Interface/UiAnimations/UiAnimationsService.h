#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "Engine/Objects/Component.h"
#include "Engine/Tasks/Together.h"

// Animations that a flow plays together without knowing whose they are: all of one type at one placement.
namespace Game::Services::UiAnimations {

class IUiAnimation {
public:
    virtual ~IUiAnimation() = default;
    virtual std::string_view AnimationType() const = 0;
    virtual void Initialize() = 0;
    virtual bool IsReadyToPlay() const = 0;
    virtual Engine::Task<> PlayAsync(Engine::CancellationToken token) = 0;
    virtual void Release() = 0;
};

// One that stands on a template.
class UiAnimation : public Engine::Component, public IUiAnimation {};

// The animations that are known now. Wrong use throws std::logic_error, also every call after it was ended.
class UiAnimationsActivity {
public:
    void AddForPlay(const std::string& placement, const std::vector<IUiAnimation*>& animations);
    void Remove(std::string_view placement);
    // Ends when all have ended.
    Engine::Task<> PlayAsync(std::string_view placement, std::string_view animationType, Engine::CancellationToken token);
    // Releases them all.
    void Dispose();

private:
    void ThrowIfDisposed() const;

    std::map<std::string, std::vector<IUiAnimation*>, std::less<>> m_animations;
    bool m_isDisposed = false;
};

class UiAnimationsService {
public:
    ~UiAnimationsService();

    // Null if there is none.
    const std::shared_ptr<UiAnimationsActivity>& CurrentActivity() const { return m_activity; }
    std::shared_ptr<UiAnimationsActivity> BeginActivity();
    void EndActivity();

private:
    std::shared_ptr<UiAnimationsActivity> m_activity;
};

}
