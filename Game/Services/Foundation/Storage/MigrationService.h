#pragma once

#include <map>
#include <vector>

#include "Modules/Logging/ILogger.h"

namespace Game::Services::Storage {

// Converts a record from one schema version to the next.
template <class T>
class IDataMigrator {
public:
    virtual ~IDataMigrator() = default;
    virtual int32_t From() const = 0;
    virtual void Migrate(T& data) = 0;
};

// T needs `int32_t schemaVersion` and `static constexpr int32_t TargetSchemaVersion`.
template <class T>
class MigrationService {
public:
    MigrationService(const std::vector<IDataMigrator<T>*>& migrators, Velmora::Logging::ILogger& logger) : m_logger(logger) {
        for (IDataMigrator<T>* migrator : migrators) {
            if (m_byFrom.emplace(migrator->From(), migrator).second) continue;
            m_logger.Debug("Duplicate migrator From = {0} for {1}.", migrator->From(), Engine::DescribeRecord<T>().name);
        }
    }

    void RunMigrators(T& data) const {
        // The first versions of the game did not write a schema version.
        const int32_t version = data.schemaVersion == 0 ? 1 : data.schemaVersion;
        if (version > T::TargetSchemaVersion) {
            m_logger.Debug("Data version {0} ahead of current {1} for {2}.", version, T::TargetSchemaVersion,
                           Engine::DescribeRecord<T>().name);
        }
        for (int32_t from = version; from < T::TargetSchemaVersion; ++from) {
            const auto migrator = m_byFrom.find(from);
            if (migrator != m_byFrom.end()) migrator->second->Migrate(data);
        }
        data.schemaVersion = T::TargetSchemaVersion;
    }

private:
    std::map<int32_t, IDataMigrator<T>*> m_byFrom;
    Velmora::Logging::ILogger& m_logger;
};

}
