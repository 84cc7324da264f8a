#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "Engine/Objects/Component.h"
#include "Engine/Tasks/Together.h"

// Plays animations of different screens at the same time. Screens register their animations for a placement, such as
// the main window.
namespace Game::Services::UiAnimations {

class UiAnimation : public Engine::Component {
public:
    virtual std::string_view AnimationType() const = 0;
    virtual void Initialize() = 0;
    virtual bool IsReadyToPlay() const = 0;
    virtual Engine::Task<> PlayAsync(Engine::CancellationToken token) = 0;
    virtual void Release() = 0;
};

// The animations that can be played while the menu is open. Screens register theirs with `AddForPlay`; none does so
// yet. Invalid calls throw std::logic_error.
class UiAnimationsActivity {
public:
    void AddForPlay(const std::string& placement, const std::vector<UiAnimation*>& animations);
    void Remove(std::string_view placement);
    Engine::Task<> PlayAsync(std::string_view placement, std::string_view animationType, Engine::CancellationToken token);
    void Dispose();

private:
    void ThrowIfDisposed() const;

    std::map<std::string, std::vector<UiAnimation*>, std::less<>> m_animations;
    bool m_isDisposed = false;
};

class UiAnimationsService {
public:
    ~UiAnimationsService();

    // Null before `BeginActivity` and after `EndActivity`.
    const std::shared_ptr<UiAnimationsActivity>& CurrentActivity() const { return m_activity; }
    std::shared_ptr<UiAnimationsActivity> BeginActivity();
    void EndActivity();

private:
    std::shared_ptr<UiAnimationsActivity> m_activity;
};

}
