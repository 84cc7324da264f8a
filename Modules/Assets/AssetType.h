#pragma once

#include <filesystem>
#include <memory>

#include "Engine/Composition/TypeKey.h"
#include "Engine/Objects/Templates.h"
#include "Engine/Scene/Scene.h"

namespace Velmora::Assets {

// A template that has been read and can be copied into the world.
class ObjectTemplate {
public:
    // Throws Engine::TemplateError if the template cannot be read.
    ObjectTemplate(Engine::Templates& templates, std::string address);
    ObjectTemplate(const ObjectTemplate&) = delete;
    ~ObjectTemplate() { m_templates.Forget(m_address); }

    const std::string& Address() const { return m_address; }

    // Adds a new copy of the template as the last child of `parent`.
    Engine::Object& Create(Engine::Object& parent, const Engine::Templates::Parameters& parameters = {}) const {
        return m_templates.Create(m_address, parent, parameters);
    }

private:
    Engine::Templates& m_templates;
    std::string m_address;
};

// Where templates and pictures are loaded from.
struct AssetSources {
    Engine::Templates& templates;
    const Engine::ISpriteSource& sprites;
};

// How assets of one type are read. The types are ObjectTemplate, Engine::Drawing::Sprite, and records, which are JSON
// files that may contain comments.
struct AssetType {
    Engine::TypeKey key;
    // Reads the asset `name`. Records are files in `folder`. If reading fails, throws a std::exception that describes
    // the problem.
    std::shared_ptr<const void> (*read)(const AssetSources& sources, const std::filesystem::path& folder,
                                        const std::string& name);
};

namespace Detail {

std::shared_ptr<const void> FindSprite(const Engine::ISpriteSource& sprites, const std::string& name);
void ReadRecord(const std::filesystem::path& file, const Engine::RecordType& type, void* record);

}

template <class T>
inline constexpr AssetType AssetTypeOf{Engine::KeyOf<T>(),
                                       [](const AssetSources& sources, const std::filesystem::path& folder,
                                          const std::string& name) -> std::shared_ptr<const void> {
                                           if constexpr (std::is_same_v<T, ObjectTemplate>) {
                                               return std::make_shared<ObjectTemplate>(sources.templates, name);
                                           } else if constexpr (std::is_same_v<T, Engine::Drawing::Sprite>) {
                                               return Detail::FindSprite(sources.sprites, name);
                                           } else {
                                               auto record = std::make_shared<T>();
                                               Detail::ReadRecord(folder / (name + ".json"), Engine::DescribeRecord<T>(),
                                                                  record.get());
                                               return record;
                                           }
                                       }};

}
