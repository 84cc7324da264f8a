#pragma once

#include "Engine/Composition/Container.h"
#include "Engine/Records/OtherMembers.h"

namespace Game::Services::Configuration {

struct GameplayRemoteConfigs;

// A section of the configuration that belongs to a single feature and is no member of GameplayRemoteConfigs. The
// feature's installer registers it, and the feature's services get it like any other section:
//
//     RegisterSection<TrialConfig>(container, "trialConfig");
//     const TrialConfig& m_config = Get<TrialConfig>();
struct FeatureSection {
    void (*addTo)(Engine::OtherMembers& sections, std::string_view name);
    std::string_view name;
};

// Gives the registered sections in `configs` their types. Before that, a section from a file is only JSON text.
void AddFeatureSections(Engine::Container& container, GameplayRemoteConfigs& configs);

Engine::OtherMembers& FeatureSectionsOf(Engine::Container& container);

template <class Section>
void RegisterSection(Engine::Container& container, std::string_view name) {
    container.Single<FeatureSection>([name](Engine::Container&) {
        return std::make_unique<FeatureSection>(
            [](Engine::OtherMembers& sections, std::string_view section) { sections.Get<Section>(section); }, name);
    });
    container.Single<Section>([name](Engine::Container& c) {
        return std::shared_ptr<Section>(std::shared_ptr<void>(), &FeatureSectionsOf(c).Get<Section>(name));
    });
}

}
