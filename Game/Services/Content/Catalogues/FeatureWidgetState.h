#pragma once

#include <any>
#include <chrono>
#include <optional>
#include <string>

namespace Game::Services::Catalogues {

enum class FeatureWidgetPhase : uint8_t { Preloading, Active, Hidden };

// The state of a feature's widget on the main screen. To change the widget, pass a changed copy to
// WidgetStateWatcher::Publish.
struct FeatureWidgetState {
    std::string featureId;
    FeatureWidgetPhase phase = FeatureWidgetPhase::Hidden;
    float progress01 = 0;
    std::optional<std::chrono::system_clock::time_point> endsAtUtc;
    std::string title;
    std::string subtitle;
    bool isVisible = false;
    bool hasNotification = false;
    bool hasStartAnimation = false;
    bool hasEnrichElements = false;  // shows the object "Extra" of the widget
    std::any payload;
    bool useAlternativeIcon = false;

    // Returns whether the widget takes up space on the screen. A preloading widget does, too.
    bool IsActive() const { return isVisible && phase != FeatureWidgetPhase::Hidden; }

    static FeatureWidgetState Hidden(std::string featureId) { return {.featureId = std::move(featureId)}; }
};

}
