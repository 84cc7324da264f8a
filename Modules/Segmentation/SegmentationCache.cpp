#include "Modules/Segmentation/SegmentationCache.h"

#include "Engine/Compression/Gzip.h"
#include "Engine/Files/Files.h"

namespace Velmora::Segmentation {

static constexpr size_t MaximumSize = 64 << 20;

std::string SegmentationCache::Load() const {
    if (m_file.empty()) return {};
    try {
        const auto compressed = Engine::Files::Read(m_file);
        if (!compressed) return {};
        if (auto text = Engine::Compression::Gunzip(*compressed, MaximumSize)) return *text;
        m_logger.Warning("{0} The cached configuration is damaged: {1}", Tag, m_file.string());
    } catch (const std::filesystem::filesystem_error& error) {
        m_logger.Warning(error, "{0} The cached configuration cannot be read", Tag);
    }
    return {};
}

void SegmentationCache::Save(std::string_view text) const {
    if (m_file.empty()) return;
    try {
        Engine::Files::Write(m_file, Engine::Compression::Gzip(text));
    } catch (const std::filesystem::filesystem_error& error) {
        m_logger.Warning(error, "{0} Could not cache the configuration", Tag);
    }
}

void SegmentationCache::Delete() const {
    std::error_code ignored;
    std::filesystem::remove(m_file, ignored);
}

}
