#include "Game/LiveOps/BirthdayOffer/BirthdayOfferEditions.h"

#include <algorithm>
#include <regex>

#include "Game/LiveOps/Offers/Offer.h"
#include "Game/LiveOps/Offers/OfferLog.h"
#include "Game/Services/Foundation/Configuration/Sections/Content.h"
#include "Game/Services/Foundation/Time/Calendar.h"

namespace Game::LiveOps::BirthdayOffer {

using std::chrono::seconds;

static std::optional<std::chrono::sys_days> ParseDate(const std::string& text) {
    static const std::regex Pattern(R"((\d{4})-(\d\d)-(\d\d))");
    std::smatch parts;
    if (!std::regex_match(text, parts, Pattern)) return std::nullopt;
    const auto number = [&](size_t part) { return std::stoi(parts[part].str()); };
    const std::chrono::year_month_day date(std::chrono::year(number(1)),
                                           std::chrono::month(static_cast<unsigned>(number(2))),
                                           std::chrono::day(static_cast<unsigned>(number(3))));
    return date.ok() ? std::optional<std::chrono::sys_days>(date) : std::nullopt;
}

// ---- Schedule

std::optional<UtcTime> BirthdayOfferScheduleProvider::TryParseTimeEntry(std::string_view editionId, std::string_view field,
                                                                        const TimeEntry& entry) const {
    const auto warn = [&](std::string_view part, const std::string& value) {
        m_logger.Warning(
            "{0} TryParseTimeEntry - edition '{1}' '{2}.{3}' value '{4}' failed to parse, offer will never activate", LogTag,
            editionId, field, part, value);
        return std::nullopt;
    };
    if (entry.date.empty() && entry.time.empty()) {
        m_logger.Warning(
            "{0} TryParseTimeEntry - edition '{1}' schedule entry missing '{2}' block, offer will never activate", LogTag,
            editionId, field);
        return std::nullopt;
    }
    const auto time = Services::Time::ParseTimeOfDay(entry.time);
    if (!time) return warn("time", entry.time);
    const auto date = ParseDate(entry.date);
    if (!date) return warn("date", entry.date);
    return *date + *time;
}

std::optional<BirthdayOfferWindow> BirthdayOfferScheduleProvider::TryComputeInterval(std::string_view editionId,
                                                                                     const Schedule& entry) const {
    const auto start = TryParseTimeEntry(editionId, "start", entry.start);
    const auto end = TryParseTimeEntry(editionId, "end", entry.end);
    if (!start || !end) return std::nullopt;
    return BirthdayOfferWindow{*start, *end};
}

std::optional<BirthdayOfferWindow> BirthdayOfferScheduleProvider::FindWindow(const BirthdayOfferEditionEntryConfig& edition,
                                                                             UtcTime time) const {
    for (const Schedule& entry : edition.schedule) {
        const auto window = TryComputeInterval(edition.id, entry);
        if (window && window->Contains(time)) return window;
    }
    return std::nullopt;
}

std::optional<BirthdayOfferScheduleDto> BirthdayOfferScheduleProvider::TryGetScheduleItem(
    std::optional<UtcTime> time) const {
    if (!time) return std::nullopt;
    for (const auto& edition : m_config.editions) {
        if (edition.id.empty()) continue;
        if (const auto window = FindWindow(edition, *time)) {
            return BirthdayOfferScheduleDto{window->start, seconds(edition.duration), edition.id};
        }
    }
    return std::nullopt;
}

std::optional<BirthdayOfferWindow> BirthdayOfferScheduleProvider::TryGetEventWindow(std::string_view editionId,
                                                                                    UtcTime time) const {
    for (const auto& edition : m_config.editions) {
        if (editionId.empty() || edition.id != editionId) continue;
        if (const auto window = FindWindow(edition, time)) return window;
    }
    return std::nullopt;
}

// ---- Save

BirthdayOfferEditionState* BirthdayOfferEditionStateProvider::FindEdition(std::string_view editionId) const {
    const auto found = std::ranges::find_if(Editions(), [&](const auto& state) { return state.editionId == editionId; });
    return found == Editions().end() ? nullptr : &*found;
}

BirthdayOfferEditionState& BirthdayOfferEditionStateProvider::GetOrCreateEdition(std::string_view editionId) const {
    if (auto* state = FindEdition(editionId)) return *state;
    return Editions().emplace_back(BirthdayOfferEditionState{.editionId = std::string(editionId)});
}

BirthdayOfferEditionState* BirthdayOfferEditionStateProvider::FindLatest() const {
    const auto latest =
        std::ranges::max_element(Editions(), {}, [](const auto& state) { return state.startTimeOfferShown.Utc(); });
    return latest == Editions().end() || latest->startTimeOfferShown.IsNever() ? nullptr : &*latest;
}

// ---- Availability

bool BirthdayOfferAvailabilityProvider::IsPurchased(std::string_view editionId) const {
    const auto* state = m_editions.FindEdition(editionId);
    return state && state->finishReasonType == static_cast<int32_t>(OfferFinishReason::Purchased);
}

bool BirthdayOfferAvailabilityProvider::IsAvailable(std::string_view editionId, bool hasActiveShow) const {
    if (LevelNumber() <= m_config.minLevel) {
        return LogAndReturn(false, "{0} IsAvailable false - level '{1}' <= minLevel '{2}'", LogTag, LevelNumber(),
                            m_config.minLevel);
    }
    if (hasActiveShow) return LogAndReturn(true, "{0} IsAvailable true - hasActiveShow, edition '{1}'", LogTag, editionId);
    if (IsPurchased(editionId)) {
        return LogAndReturn(false, "{0} IsAvailable false - edition '{1}' already purchased", LogTag, editionId);
    }
    return LogAndReturn(true, "{0} IsAvailable true - edition '{1}'", LogTag, editionId);
}

bool BirthdayOfferAvailabilityProvider::CanStartNewShow(const BirthdayOfferEditionEntryConfig& edition, UtcTime now) const {
    const auto* state = m_editions.FindEdition(edition.id);
    if (!state || state->startTimeOfferShown.IsNever()) return true;
    if (IsPurchased(edition.id)) {
        return LogAndReturn(false, "{0} CanStartNewShow false - edition '{1}' purchased, permanent stop", LogTag,
                            edition.id);
    }
    if (!m_config.repeatable) {
        return LogAndReturn(false, "{0} CanStartNewShow false - edition '{1}' already shown, not repeatable", LogTag,
                            edition.id);
    }
    if (state->showTimesCount >= m_config.totalShows) {
        return LogAndReturn(false, "{0} CanStartNewShow false - edition '{1}' show limit reached ({2}/{3})", LogTag,
                            edition.id, state->showTimesCount, m_config.totalShows);
    }
    const UtcTime rested =
        state->startTimeOfferShown.Utc() + seconds(edition.duration) + seconds(m_config.cooldownAfterShowing);
    if (now >= rested) return true;
    return LogAndReturn(false, "{0} CanStartNewShow false - edition '{1}' cooling down until '{2}'", LogTag, edition.id,
                        ToLogText(rested));
}

}
