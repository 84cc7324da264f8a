#pragma once

#include <functional>
#include <string>

#include "Platform/SignIn/SignInPrompt.h"

namespace Platform {

// The player's account of Google Play Games on this device.
class PlayGamesPlatform {
public:
    virtual ~PlayGamesPlatform() = default;

    virtual bool IsAuthenticated() const = 0;
    virtual std::string LocalUserId() const = 0;
    // Asks the player to sign in. `done` gets the result.
    virtual void Authenticate(std::function<void(bool isSuccess)> done) = 0;
};

class PlayGamesStandIn : public PlayGamesPlatform {
public:
    explicit PlayGamesStandIn(Engine::Frame& frame) : prompt(frame, "google-player") {}

    bool IsAuthenticated() const override { return !userId.empty(); }
    std::string LocalUserId() const override { return userId; }
    void Authenticate(std::function<void(bool isSuccess)> done) override {
        prompt.Show([this, done = std::move(done)](const std::string& player) {
            userId = player;
            done(!player.empty());
        });
    }

    SignInPrompt prompt;
    std::string userId;  // the user who is signed in; empty if there is none
};

}
