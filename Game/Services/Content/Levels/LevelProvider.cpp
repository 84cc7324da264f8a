#include "Game/Services/Content/Levels/LevelProvider.h"
#include "Game/Services/Foundation/Configuration/Sections/GameplayRemoteConfigs.h"

#include <charconv>
#include <set>

#include "Game/Services/Foundation/Texts/Blank.h"

namespace Game::Services::Levels {

using Content::ContentFile;
using Content::Downloading;
using Core::Levels::Level;
using Engine::Task;

// DownloadNextLevelsAsync uses these constants.
static constexpr int DownloadingOneTimeLimit = 3;  // maximum number of levels that a call downloads
static constexpr int CheckingOneTimeLimit = 50;    // maximum number of levels that a call checks for newer versions
static constexpr int FramesBetweenLevels = 5;      // pause after each checked level

static int32_t FirstOr(const std::vector<int32_t>& seeds, int32_t fallback) {
    return seeds.empty() ? fallback : seeds.front();
}

static void RemoveDuplicateLevels(LevelMapData& map, Velmora::Logging::ILogger& logger) {
    if (map.levels.size() < 2) return;
    std::set<std::string> ids;
    std::vector<LevelMapElement> levels;
    for (size_t i = 0; i < map.levels.size(); ++i) {
        LevelMapElement& level = map.levels[i];
        if (!Texts::IsBlank(level.id) && ids.insert(level.id).second) {
            levels.push_back(std::move(level));
        } else {
            logger.Error("Уровень под индексом <{0}> с ID <{1}> исключен из карты уровней!", i, level.id);
        }
    }
    map.levels = std::move(levels);
}

LevelProvider::LevelProvider(Content::BackendFilesLoader& loader, const Configuration::GameplayRemoteConfigs& configuration,
                             InternetReachability::IServerReachabilityProvider& server,
                             Storage::PlayerPrefsStorage& preferences, Engine::Frame& frame,
                             Velmora::Logging::ILogger& logger)
    : m_loader(loader), m_configuration(configuration), m_server(server), m_preferences(preferences), m_frame(frame),
      m_logger(logger) {}

Task<> LevelProvider::InitAsync(std::string localeCode) {
    if (m_isInitialized) co_return;
    const int32_t timeout = m_configuration.contentDownloadConfig.foregroundTimeout;
    m_levels = co_await LoadBasicLevelMapDataAsync(localeCode, timeout, Downloading::Off);
    if (!m_levels.map) m_levels = co_await LoadBasicLevelMapDataAsync(localeCode, timeout);
    m_isInitialized = true;
}

Task<bool> LevelProvider::TrySafelyReinitAsync(std::string localeCode, int32_t index, Engine::CancellationToken token) {
    LocaleLevels levels =
        co_await LoadBasicLevelMapDataAsync(localeCode, m_configuration.contentDownloadConfig.foregroundTimeout);
    if (!levels.map || token.IsCancelled()) co_return false;
    auto level = co_await LoadLevelOrNextAsync(levels, index);
    if (!level || token.IsCancelled()) co_return false;
    m_levels = std::move(levels);
    m_current = std::move(level);
    m_isInitialized = true;
    co_return true;
}

Task<LevelProvider::LocaleLevels> LevelProvider::LoadBasicLevelMapDataAsync(std::string localeCode, int32_t timeout,
                                                                            Downloading downloading) {
    m_logger.Debug("LevelProvider: Пытаюсь получить карту уровней для <{0}> локали;", localeCode);
    auto map = co_await LoadNewestLevelMap(localeCode, timeout, downloading);
    if (!map) {
        m_logger.Error("LevelProvider: Не удалось получить никакую версию запрашиваемого файла!");
        co_return {localeCode, nullptr};
    }
    RemoveDuplicateLevels(*map, m_logger);
    co_return {localeCode, std::make_shared<LevelMapData>(*std::move(map))};
}

Task<std::optional<LevelMapData>> LevelProvider::LoadNewestLevelMap(std::string localeCode, int32_t timeout,
                                                                    Downloading downloading) {
    const auto load = [&](const std::string& name, Downloading allowed) {
        return m_loader.LoadDataFromJsonFileAsync<LevelMapData>(localeCode, name, timeout, allowed);
    };
    const std::string lastNameKey = "lastFileName_BasicLevelMap_" + localeCode;

    const std::string preferred = m_configuration.GetLevelMapFileNamesForLocale(localeCode).Basic();
    m_logger.Debug("LevelProvider: Пытаюсь получить предпочтительный файл <{0}>;", preferred);
    if (auto map = co_await load(preferred, downloading)) {
        m_preferences.Save(lastNameKey, preferred);
        co_return map;
    }
    const auto last = m_preferences.Load<std::string>(lastNameKey);
    if (Texts::IsBlank(last)) {
        m_logger.Debug("LevelProvider: Ранее такой файл не использовался;");
    } else {
        m_logger.Debug("LevelProvider: Пытаюсь получить ранее используемый файл <{0}>;", last);
        if (auto map = co_await load(last, Downloading::Off)) co_return map;
    }
    static constexpr const char* IncludedBasicLevelMapFileName = "IncludedBasicLevelMap";
    m_logger.Debug("LevelProvider: Пытаюсь получить вшитый файл <{0}>;", IncludedBasicLevelMapFileName);
    co_return co_await load(IncludedBasicLevelMapFileName, Downloading::Off);
}

std::span<const LevelMapElement> LevelProvider::BasicMapLevels() const {
    return m_levels.map ? std::span(m_levels.map->levels) : std::span<const LevelMapElement>();
}

Core::Levels::LevelDifficulty LevelProvider::LevelDifficulty() const {
    return m_current ? m_current->level.difficulty : Core::Levels::LevelDifficulty::Easy;
}

Core::Levels::LevelDifficulty LevelProvider::GetLevelDifficulty(int32_t index) const {
    const auto levels = BasicMapLevels();
    return index >= 0 && static_cast<size_t>(index) < levels.size() ? DifficultyOf(levels[index]) : LevelDifficulty();
}

Core::Levels::LevelDifficulty LevelProvider::DifficultyOf(const LevelMapElement& entry) const {
    using enum Core::Levels::LevelDifficulty;
    int32_t number = static_cast<int32_t>(Standard);
    const char* end = entry.type.data() + entry.type.size();
    if (!entry.type.empty() && std::from_chars(entry.type.data(), end, number).ptr != end) {
        m_logger.Error("LevelProvider: level {0} has the type '{1}', which is not a number", entry.id, entry.type);
        return Standard;
    }
    return static_cast<Core::Levels::LevelDifficulty>(number);
}

Task<std::optional<LevelToPlay>> LevelProvider::LoadActualLevelDataAsync(int32_t index) {
    if (!m_levels.map) {
        LocaleLevels levels = co_await LoadBasicLevelMapDataAsync(m_levels.localeCode,
                                                                  m_configuration.contentDownloadConfig.foregroundTimeout);
        // If the player has changed the language during the wait, `m_levels` already has the list of the new language.
        if (!m_levels.map) m_levels = std::move(levels);
    }
    auto level = co_await LoadLevelOrNextAsync(m_levels, index);
    if (level) m_current = level;
    co_return level;
}

Task<std::optional<LevelToPlay>> LevelProvider::LoadLevelOrNextAsync(LocaleLevels levels, int32_t index) {
    auto level = co_await LoadLevelAsync(levels, index);
    if (level || !co_await m_server.IsServerReachable()) co_return level;
    for (const int32_t next : {index + 1, index + 2}) {
        level = co_await LoadLevelAsync(levels, next);
        if (level) break;
    }
    co_return level;
}

Task<std::optional<LevelToPlay>> LevelProvider::LoadLevelAsync(LocaleLevels levels, int32_t index) {
    if (!levels.map || index < 0 || static_cast<size_t>(index) >= levels.map->levels.size()) {
        m_logger.Debug("LevelProvider: Переданный индекс уровня за пределами карты уровней!");
        co_return std::nullopt;
    }
    const LevelMapElement& entry = levels.map->levels[index];
    m_logger.Debug("LevelProvider: Пытаюсь получить levelData с ID <{0}>;", entry.id);
    const auto load = [&](Downloading downloading) {
        return m_loader.LoadAssetBundleAsync(levels.localeCode, entry.id,
                                             m_configuration.contentDownloadConfig.foregroundTimeout, downloading);
    };
    auto bundle = entry.forceUpdate ? nullptr : co_await load(Downloading::Off);
    if (!bundle) bundle = co_await load(Downloading::Allowed);
    if (!bundle) {
        m_logger.Debug("LevelProvider: Не удалось получить LevelData с ID <{0}>;", entry.id);
        co_return std::nullopt;
    }

    m_logger.Debug("LevelProvider: LevelData с ID <{0}> получена из бандла;", entry.id);
    Level level = bundle->level;
    level.paywallLevelSeed = FirstOr(entry.paywallSeeds, -1);
    level.lockersLevelSeed = FirstOr(entry.lockerSeeds, -1);
    level.penalty = entry.penalty;
    level.accuracy = entry.accuracy;
    level.lockerPattern = entry.lockerPattern;
    level.difficulty = DifficultyOf(entry);
    if (entry.movesLimit > 0) level.movesLimit = entry.movesLimit;
    co_return LevelToPlay{std::move(level), {bundle, &bundle->pictures}};
}

Task<> LevelProvider::DownloadLevelMapAsync() {
    if (!co_await m_server.IsServerReachable()) co_return;
    const int32_t timeout = m_configuration.contentDownloadConfig.backgroundTimeout;
    const std::string localeCode = m_levels.localeCode;
    const std::string mapName = m_configuration.GetLevelMapFileNamesForLocale(localeCode).Basic();
    if (mapName.empty() ||
        !co_await m_loader.TryUpdateFileAsync(localeCode, mapName + std::string(ContentFile::JsonExtension), timeout)) {
        co_return;
    }
    LocaleLevels levels = co_await LoadBasicLevelMapDataAsync(localeCode, timeout);
    if (levels.map && m_levels.localeCode == localeCode) m_levels = std::move(levels);
}

Task<> LevelProvider::DownloadNextLevelsAsync(int32_t firstIndex) {
    co_await DownloadLevelMapAsync();
    if (!co_await m_server.IsServerReachable()) co_return;
    const int32_t timeout = m_configuration.contentDownloadConfig.backgroundTimeout;
    const LocaleLevels levels = m_levels;
    if (!levels.map || firstIndex < 0) co_return;
    int downloaded = 0;
    const size_t end = std::min(levels.map->levels.size(), static_cast<size_t>(firstIndex) + CheckingOneTimeLimit);
    for (size_t i = firstIndex; i < end && downloaded < DownloadingOneTimeLimit; ++i) {
        m_logger.Debug("{0}: Проверяю необходимость скачивания уровня под индексом <{1}>...", "LevelProvider", i);
        const std::string name = levels.map->levels[i].id + std::string(ContentFile::BundleExtension);
        downloaded += co_await m_loader.TryUpdateFileAsync(levels.localeCode, name, timeout);
        co_await m_frame.Frames(FramesBetweenLevels);
    }
}

}
