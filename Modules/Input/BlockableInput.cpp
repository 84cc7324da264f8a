#include "Modules/Input/BlockableInput.h"

#include <algorithm>
#include <cstdio>
#include <stdexcept>

namespace Velmora::Input {

namespace {

constexpr std::string_view Tag = "[BlockableInputModule]";

std::string TwoDecimals(double value) {
    char text[64];
    std::snprintf(text, sizeof text, "%.2f", value);
    return text;
}

}

std::string NameOfCaller(const std::source_location& caller) {
    std::string_view file = caller.file_name();
    file = file.substr(file.find_last_of("/\\") + 1);
    if (const size_t dot = file.rfind('.'); dot != 0) file = file.substr(0, dot);
    // For example "Engine::Task<> Game::Shop::(anonymous namespace)::ShopPopup::Buy(int)".
    std::string_view function = caller.function_name();
    constexpr std::string_view unnamed = "(anonymous namespace)";
    if (const size_t at = function.rfind(unnamed); at != std::string_view::npos)
        function = function.substr(at + unnamed.size());
    function = function.substr(0, function.find('('));
    function = function.substr(function.find_last_of(": ") + 1);
    return std::string(file) + "." + std::string(function);
}

BlockableInput::BlockableInput(Engine::TouchInput& touches, Engine::Frame& frame,
                               Engine::Signal<const Engine::Drawing::WindowEvent&>& windowEvent, Logging::ILogger& logger,
                               Platform::CrashReporter* crashReporter)
    : m_touches(touches), m_frame(frame), m_logger(logger), m_crashReporter(crashReporter),
      m_update(frame.OnPhase(Engine::FramePhase::EarlyUpdate, [this] { Process(); })),
      m_events(windowEvent.Subscribe([this](const Engine::Drawing::WindowEvent& event) {
          if (const auto* pause = std::get_if<Engine::Drawing::PauseEvent>(&event)) OnPause(pause->isPaused);
      })) {}

BlockableInput::Token BlockableInput::Block(std::source_location caller) {
    const double now = Now();
    if (m_refCount == 0) {
        m_firstBlockTime = now;
        m_chainCount = 0;
        m_chainPausedDuration = 0;
    }
    ++m_refCount;
    int32_t index = -1;
    if (m_chainCount < MaxChainSize) {
        index = static_cast<int32_t>(m_chainCount);
        m_chain[m_chainCount++] = {caller, now, -1};
    }
    m_lastCaller = caller;
    m_lastBlockTime = now;
    m_touches.SetBlocked(true);
    return static_cast<Token>(m_generation) << 32 | static_cast<uint32_t>(index);
}

void BlockableInput::Unblock(Token token) {
    if (static_cast<int32_t>(token >> 32) != m_generation) return;
    const double now = Now();
    const auto index = static_cast<int32_t>(token);
    if (index < 0 || static_cast<size_t>(index) >= m_chainCount) {
        m_logger.Warning("{0} Chain overflow.", Tag);
    } else {
        m_chain[static_cast<size_t>(index)].endTime = now;
    }
    m_refCount = std::max(m_refCount - 1, 0);
    if (m_refCount > 0) return;
    ReportLongChain(now);
    EndChain();
}

Engine::DisposableAction BlockableInput::Hold(std::source_location caller) {
    return Engine::DisposableAction([this, token = Block(caller)] { Unblock(token); });
}

Engine::Task<> BlockableInput::BlockWhileAppearing(Engine::Task<> showing, std::source_location caller) {
    const auto blocked = Hold(caller);
    m_touches.ShowNews();
    if (!showing.IsEmpty()) co_await showing;
    co_await m_frame.Seconds(Engine::TouchInput::TimeToSee, {}, Engine::TimeKind::Unscaled);
}

void BlockableInput::EndChain() {
    m_refCount = 0;
    m_chainCount = 0;
    ++m_generation;
    m_touches.SetBlocked(false);
}

void BlockableInput::Process() {
    if (m_refCount == 0) return;
    if (m_isPaused) {
        m_lastBlockTime = Now();
    } else if (Now() - m_lastBlockTime > ForceUnblockTimeout) {
        ForceUnblock();
    }
}

void BlockableInput::OnPause(bool isPaused) {
    if (m_refCount > 0) {
        if (isPaused) {
            m_pauseStartTime = Now();
        } else if (m_isPaused) {
            m_lastBlockTime = Now();
            m_chainPausedDuration += Now() - std::max(m_pauseStartTime, m_firstBlockTime);
        }
    }
    m_isPaused = isPaused;
}

void BlockableInput::ReportLongChain(double now) {
    const double duration = now - m_firstBlockTime - m_chainPausedDuration;
    if (duration <= ForceUnblockTimeout) return;
    std::string text = std::string(Tag) + " Long block chain completed: " + TwoDecimals(duration) +
                       "s. Blocks in chain: " + std::to_string(m_chainCount) + "\n";
    for (size_t i = 0; i < m_chainCount; ++i) {
        const BlockRecord& block = m_chain[i];
        text += "  [" + TwoDecimals(block.endTime - block.startTime) + "s] " + NameOfCaller(block.caller) + "\n";
    }
    Report(std::runtime_error(text), m_longChainReported);
}

void BlockableInput::ForceUnblock() {
    Report(std::runtime_error(std::string(Tag) +
                              " ForceUnblock after 10s timeout. Last blocked by: " + NameOfCaller(m_lastCaller)),
           m_forceUnblockReported);
    EndChain();
}

void BlockableInput::Report(const std::exception& problem, bool& wasReported) {
    m_logger.Warning("{0}", problem.what());
    if (!std::exchange(wasReported, true) && m_crashReporter) m_crashReporter->LogException(problem);
}

}
