#pragma once

#include <array>
#include <source_location>
#include <string>

#include "Engine/Drawing/WindowEvent.h"
#include "Engine/Events/DisposableAction.h"
#include "Engine/Frame/Frame.h"
#include "Engine/Input/TouchInput.h"
#include "Modules/Logging/ILogger.h"
#include "Platform/CrashReports/CrashReporter.h"

namespace Velmora::Input {

// Blocks all touches while something runs, such as flying rewards or a purchase. Blocks can overlap: touches work again
// after the last one is released. Ten seconds after the latest block began, all blocks are released by force, so that a
// bug cannot freeze the game.
class BlockableInput {
public:
    static constexpr size_t MaxChainSize = 16;
    static constexpr double ForceUnblockTimeout = 10;

    // Identifies a block. After a forced release, unblocking with an older token does nothing.
    using Token = int64_t;

    BlockableInput(Engine::TouchInput& touches, Engine::Frame& frame,
                   Engine::Signal<const Engine::Drawing::WindowEvent&>& windowEvent, Logging::ILogger& logger,
                   Platform::CrashReporter* crashReporter);

    Token Block(std::source_location caller = std::source_location::current());
    void Unblock(Token token);

    // Blocks until the result is destroyed. Prefer this to `Block` and `Unblock`.
    Engine::DisposableAction Hold(std::source_location caller = std::source_location::current());

    template <class T>
    Engine::Task<T> WithBlockUI(Engine::Task<T> task, std::source_location caller = std::source_location::current()) {
        const auto blocked = Hold(caller);
        co_return co_await task;
    }

    // For a window that opens without a tap of the player. `showing` ends when the window is open. Touches stay blocked
    // until the player has seen it, so that taps that were meant for the screen behind it don't press its buttons.
    //
    // Call it without `showing` after a tap that has changed what the tapped button does. A double tap then presses the
    // button only once.
    //
    // Buttons that cost something are safe for longer; see Engine::TouchInput.
    Engine::Task<> BlockWhileAppearing(Engine::Task<> showing = {},
                                       std::source_location caller = std::source_location::current());

    bool IsBlocked() const { return m_refCount > 0; }

private:
    struct BlockRecord {
        std::source_location caller;
        double startTime = 0;
        double endTime = -1;
    };

    double Now() const { return m_frame.Time(Engine::TimeKind::Real); }
    void Process();
    void OnPause(bool isPaused);
    void EndChain();
    void ReportLongChain(double now);
    void ForceUnblock();
    void Report(const std::exception& problem, bool& wasReported);

    Engine::TouchInput& m_touches;
    Engine::Frame& m_frame;
    Logging::ILogger& m_logger;
    Platform::CrashReporter* m_crashReporter;

    std::array<BlockRecord, MaxChainSize> m_chain;
    int m_refCount = 0;
    int32_t m_generation = 0;
    size_t m_chainCount = 0;
    double m_firstBlockTime = 0;
    double m_lastBlockTime = 0;
    double m_chainPausedDuration = 0;
    double m_pauseStartTime = 0;
    std::source_location m_lastCaller;
    bool m_isPaused = false;
    bool m_forceUnblockReported = false;
    bool m_longChainReported = false;

    Engine::Subscription m_update;
    Engine::Subscription m_events;
};

// For example "ShopPopup.Buy" for the function Buy in ShopPopup.cpp.
std::string NameOfCaller(const std::source_location& caller);

}
