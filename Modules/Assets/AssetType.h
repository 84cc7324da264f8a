#pragma once

#include <filesystem>
#include <memory>

#include "Engine/Composition/TypeKey.h"
#include "Engine/Objects/Templates.h"
#include "Engine/Scene/Scene.h"

namespace Velmora::Assets {

class ObjectTemplate {
public:
    ObjectTemplate(Engine::Templates& templates, std::string address);
    ObjectTemplate(const ObjectTemplate&) = delete;
    ~ObjectTemplate() { m_templates.Forget(m_address); }

    const std::string& Address() const { return m_address; }

    Engine::Object& Create(Engine::Object& parent, const Engine::Templates::Parameters& parameters = {}) const {
        return m_templates.Create(m_address, parent, parameters);
    }

private:
    Engine::Templates& m_templates;
    std::string m_address;
};

struct AssetSources {
    Engine::Templates& templates;
    const Engine::ISpriteSource& sprites;
};

struct AssetType {
    Engine::TypeKey key;
    // If reading fails, throws a std::exception that describes the problem.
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
