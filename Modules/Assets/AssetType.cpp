#include "Modules/Assets/AssetType.h"

#include <stdexcept>

#include "Engine/Files/Files.h"
#include "Engine/Json/JsonComments.h"
#include "Engine/Records/RecordJson.h"

namespace Velmora::Assets {

ObjectTemplate::ObjectTemplate(Engine::Templates& templates, std::string address)
    : m_templates(templates), m_address(std::move(address)) {
    m_templates.About(m_address);  // reads the file, and throws if that fails
}

namespace Detail {

std::shared_ptr<const void> FindSprite(const Engine::ISpriteSource& sprites, const std::string& name) {
    const auto* sprite = sprites.FindSprite(name);
    if (!sprite) throw std::runtime_error("there is no picture '" + name + "'");
    // The atlas owns the sprite, so this pointer does not.
    return {std::shared_ptr<const void>(), sprite};
}

// The new look of the game has its own file only where it differs from the classic look. If "Catalog.NewUi" is missing,
// the new look uses "Catalog" as well.
static std::filesystem::path OfBothLooks(const std::filesystem::path& file) {
    constexpr std::string_view NewLook = "NewUi";
    std::string name = file.stem().string();
    if (!name.ends_with(NewLook)) return file;
    name.resize(name.size() - NewLook.size());
    if (name.ends_with('.')) name.pop_back();
    return file.parent_path() / (name + file.extension().string());
}

void ReadRecord(const std::filesystem::path& file, const Engine::RecordType& type, void* record) {
    auto text = Engine::Files::Read(file);
    if (!text) text = Engine::Files::Read(OfBothLooks(file));
    if (!text) throw std::runtime_error(file.string() + ": there is no such file");
    if (const auto fault = Engine::OverwriteFromJson(type, record, Engine::WithoutComments(*text))) {
        throw std::runtime_error(file.string() + ": " + *fault);
    }
}

}

}
