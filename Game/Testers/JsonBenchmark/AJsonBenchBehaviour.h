/*
 * Declares a panel component that owns its sample records and their written forms, so that clicks
 * can time the serializers on unchanging data.
 */
#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Events/Signal.h"
#include "Engine/Objects/Component.h"
#include "Game/Testers/JsonBenchmark/BenchRecords.h"

namespace Engine {
class Object;
}

namespace Game::Testers::JsonBenchmark {

// A panel that compares the speed of the Serializers.
class AJsonBenchBehaviour : public Engine::Component, Engine::ServiceUser {
public:
    static AJsonBenchBehaviour& Create(Engine::Container& services);

    AJsonBenchBehaviour(Engine::Container& services, Engine::Object& panel);

    // Read again on each click, but the text on the panel is set once in the constructor and does
    // not follow later changes.
    int32_t lightIterationsPerClick = 1000;
    int32_t heavyIterationsPerClick = 5;

private:
    void Run(bool isHeavy, bool isReading, size_t serializer);
    void ReportOp(const std::string& label, int32_t iterations, double milliseconds);

    struct Input {
        const Engine::RecordType& type;
        // Not owned; it points to m_flat or m_heavy of the same component.
        const void* record;
        std::vector<std::string> payloads;  // the record as written by each serializer
    };

    const BenchFlat m_flat;
    const BenchSaveData m_heavy;
    const Input m_inputs[2];
    Engine::Object& m_panel;
    std::vector<Engine::Subscription> m_events;
};

}
