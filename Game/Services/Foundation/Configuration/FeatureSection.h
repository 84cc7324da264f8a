#pragma once

#include "Engine/Composition/Container.h"
#include "Engine/Records/OtherMembers.h"

namespace Game::Services::Configuration {

struct GameplayRemoteConfigs;

// A section of the configuration that a feature brings along, instead of being a member of GameplayRemoteConfigs. Its
// installer registers it, and its services ask for it like any other:
//
//     RegisterSection<TrialConfig>(container, "trialConfig");
//     const TrialConfig& m_config = Get<TrialConfig>();
struct FeatureSection {
    void (*addTo)(Engine::OtherMembers& sections, std::string_view name);
    std::string_view name;
};

// Adds the sections that are registered. Values that have been read before are kept.
void AddFeatureSections(Engine::Container& container, GameplayRemoteConfigs& configs);

// The sections of features in the configuration.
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
