#include "Modules/Storage/SyncStorage.h"

namespace Velmora::Storage {

bool SyncStorage::Has(std::string_view key, std::string_view otherwise) const {
    if (m_preferences && m_preferences->Has(key)) return true;
    m_logger.Warning("[PlayerPrefsStorage] There is no key: '{0}'. {1}", key, otherwise);
    return false;
}

bool SyncStorage::TryDelete(std::string_view key) {
    if (!Has(key, "Key will not be deleted!")) return false;
    m_preferences->Delete(key);
    return true;
}

bool SyncStorage::TryDeleteAll() {
    if (m_preferences) m_preferences->DeleteAll();
    return m_preferences != nullptr;
}

}
