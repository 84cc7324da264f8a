#include "Engine/Assets/BundleFile.h"

#include "Engine/Assets/Bytes.h"

namespace Engine::Assets {

namespace {

constexpr char bundleMark[4] = {'Q', 'B', 'U', '1'};

}

std::vector<std::byte> BundleFile::Write() const {
    ByteWriter writer;
    writer.Bytes(bundleMark, sizeof bundleMark);
    writer.Put(static_cast<std::uint16_t>(texts.size()));
    for (const auto& [name, text] : texts) {
        writer.Put(static_cast<std::uint16_t>(name.size()));
        writer.Bytes(name.data(), name.size());
        writer.Put(static_cast<std::uint32_t>(text.size()));
        writer.Bytes(text.data(), text.size());
    }
    const std::vector<std::byte> atlas = pictures.Write();
    writer.Bytes(atlas.data(), atlas.size());
    return std::move(writer.file);
}

std::optional<BundleFile> BundleFile::Read(std::span<const std::byte> file, std::string& problem) {
    ByteReader reader{file};
    if (reader.Text(sizeof bundleMark) != std::string_view(bundleMark, sizeof bundleMark)) {
        problem = "not a bundle file";
        return {};
    }
    BundleFile bundle;
    for (int left = reader.Get<std::uint16_t>(); left > 0 && reader.isComplete; --left) {
        std::string name = reader.Text(reader.Get<std::uint16_t>());
        bundle.texts[std::move(name)] = reader.Text(reader.Get<std::uint32_t>());
    }
    if (!reader.isComplete) {
        problem = "the bundle is cut short";
        return {};
    }
    auto pictures = AtlasFile::Read(reader.rest, problem);
    if (!pictures) return {};
    bundle.pictures = std::move(*pictures);
    return bundle;
}

}
