#pragma once

#include <map>
#include <memory>
#include <string>

#include "Engine/Interface/Area.h"
#include "Engine/Objects/Reference.h"

// Objects on the screen that other features can find by an id, for example the counter to which coins fly.
namespace Game::Services::UiTokens {

struct UiToken {
    std::string tokenId;
    Engine::Handle<Engine::Object> object;

    Engine::Area* Area() const { return object ? object->Get<Engine::Area>() : nullptr; }
};

// Declares a token in a template. If `object` is not set, the token is the object of this component.
class UiTokenComponent : public Engine::Component {
public:
    std::string tokenId;
    Engine::Reference<Engine::Object> object;
    RECORD(UiTokenComponent);

    UiToken Token() const { return {tokenId, object ? object.Get() : &Owner()}; }
};

// Invalid calls throw std::logic_error, and so do all calls after `Dispose`.
class UiTokensActivity {
public:
    const UiToken& Get(std::string_view tokenId) const;
    // Null if the token or its object does not exist now.
    Engine::Object* Find(std::string_view tokenId) const;
    void Add(UiToken token);
    void Remove(std::string_view tokenId);
    void Dispose();

private:
    void ThrowIfDisposed() const;

    std::map<std::string, UiToken, std::less<>> m_tokens;
    bool m_isDisposed = false;
};

// Owns the current activity, which begins when the game starts. A class that adds a token to it must remove the token
// later, unless the activity has ended by then.
class UiTokensService {
public:
    ~UiTokensService();

    // Null if there is no activity.
    const std::shared_ptr<UiTokensActivity>& CurrentActivity() const { return m_activity; }
    std::shared_ptr<UiTokensActivity> BeginActivity();
    void EndActivity();

private:
    std::shared_ptr<UiTokensActivity> m_activity;
};

}
