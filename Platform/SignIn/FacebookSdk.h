#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Platform/SignIn/SignInPrompt.h"

namespace Platform {

// The player's Facebook account, as far as this application may use it.
class FacebookSdk {
public:
    virtual ~FacebookSdk() = default;

    // Nobody can sign in before.
    virtual bool IsInitialized() const = 0;
    // Makes it ready. Says later that it has tried; whether it could, `IsInitialized` knows.
    virtual void Init(std::function<void()> done) = 0;
    // Tells that the application is in use.
    virtual void ActivateApp() = 0;
    // Whose access token is held, or empty.
    virtual std::string CurrentUserId() const = 0;
    // Asks the player to sign in, and says later who did, or nobody.
    virtual void LogInWithReadPermissions(std::vector<std::string> permissions,
                                          std::function<void(std::string userId)> done) = 0;
    virtual void LogOut() = 0;
};

class FacebookStandIn : public FacebookSdk {
public:
    explicit FacebookStandIn(Engine::Frame& frame) : prompt(frame, "facebook-player") {}

    bool IsInitialized() const override { return isInitialized; }
    void Init(std::function<void()> done) override { done(); }
    void ActivateApp() override { ++activations; }
    std::string CurrentUserId() const override { return userId; }
    void LogInWithReadPermissions(std::vector<std::string> permissions,
                                  std::function<void(std::string userId)> done) override {
        askedPermissions = std::move(permissions);
        prompt.Show([this, done = std::move(done)](const std::string& player) {
            userId = player;
            done(player);
        });
    }
    void LogOut() override { userId.clear(); }

    SignInPrompt prompt;
    bool isInitialized = true;
    int activations = 0;
    std::string userId;
    std::vector<std::string> askedPermissions;
};

}
