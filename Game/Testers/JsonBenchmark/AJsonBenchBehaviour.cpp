/*
 * Measures how long each serializer takes to write or read a small and a large record. The
 * constructor writes both records once with each serializer, shows the sizes and connects a button
 * to each combination of record, direction and serializer. A click calls Run(), which repeats the
 * operation and passes the total time to ReportOp() for the panel and the log. The bool isHeavy
 * also serves as the index into m_inputs, and a serializer has the same index in Serializers and
 * in the payloads.
 */
#include "Game/Testers/JsonBenchmark/AJsonBenchBehaviour.h"

#include <chrono>

#include "Engine/Interface/Button.h"
#include "Engine/Interface/Label.h"
#include "Engine/Objects/Templates.h"
#include "Engine/Objects/World.h"
#include "Game/Testers/JsonBenchmark/BenchModels.h"
#include "Game/Testers/JsonBenchmark/Serializers.h"
#include "Modules/Logging/ILogger.h"

namespace Game::Testers::JsonBenchmark {

using namespace Engine;

// The payloads keep the order of Serializers, so that Run() can give each serializer the text it
// wrote itself.
static std::vector<std::string> WriteWithEach(const RecordType& type, const void* record) {
    std::vector<std::string> payloads;
    for (const Serializer& serializer : Serializers) payloads.push_back(serializer.serialize(type, record));
    return payloads;
}

static std::string WithThreeDecimals(double milliseconds) {
    char text[32];
    std::snprintf(text, sizeof(text), "%.3f ms", milliseconds);
    return text;
}

AJsonBenchBehaviour& AJsonBenchBehaviour::Create(Container& services) {
    Object& panel = services.Get<Templates>().Create("Testers/JsonBenchmark", services.Get<Engine::World>().Root());
    return panel.Add<AJsonBenchBehaviour>(services, panel);
}

// The inputs point to m_flat and m_heavy, so those must be declared, and thereby initialized,
// before m_inputs.
AJsonBenchBehaviour::AJsonBenchBehaviour(Container& services, Object& panel)
    : ServiceUser(services), m_flat(BenchModels::MakeFlat()), m_heavy(BenchModels::MakeSaveData()),
      m_inputs{{BenchFlat::Describe(), &m_flat, WriteWithEach(BenchFlat::Describe(), &m_flat)},
               {BenchSaveData::Describe(), &m_heavy, WriteWithEach(BenchSaveData::Describe(), &m_heavy)}},
      m_panel(panel) {
    for (const bool isHeavy : {false, true}) {
        // false is 0, the light record, and true is 1, the heavy one. The texts below name
        // payloads 0, 1 and 2 in a fixed order, which must match Serializers.
        const auto& payloads = m_inputs[isHeavy].payloads;
        m_panel.Find(isHeavy ? "**/HeavyPayload" : "**/LightPayload")
            ->Get<Label>()
            ->SetText(std::string(isHeavy ? "Heavy payload: " : "Light  payload: ") + "AJson " +
                      std::to_string(payloads[0].size()) + "B, EngineJson " + std::to_string(payloads[1].size()) +
                      "ch, GeneralJson " + std::to_string(payloads[2].size()) + "ch  (" +
                      std::to_string(isHeavy ? heavyIterationsPerClick : lightIterationsPerClick) + " iters/click)");
        for (const bool isReading : {false, true}) {
            Object& row = *m_panel.Find(std::string("**/") + (isHeavy ? "Heavy" : "Light") + (isReading ? "Read" : "Write"));
            for (size_t i = 0; i < std::size(Serializers); ++i) {
                // The loop variables are captured by value, as they are gone when a click comes.
                // The subscriptions are kept in m_events along with the component they call.
                m_events.push_back(row.Find(Serializers[i].label)->Get<Button>()->clicked.Subscribe([=, this] {
                    Run(isHeavy, isReading, i);
                }));
            }
        }
    }
}

void AJsonBenchBehaviour::Run(bool isHeavy, bool isReading, size_t index) {
    const Serializer& serializer = Serializers[index];
    const Input& input = m_inputs[isHeavy];
    const int32_t iterations = isHeavy ? heavyIterationsPerClick : lightIterationsPerClick;
    // A steady clock never goes backwards, so a change of the system time cannot distort the
    // result.
    const auto start = std::chrono::steady_clock::now();
    for (int32_t i = 0; i < iterations; ++i) {
        if (!isReading) {
            serializer.serialize(input.type, input.record);
        } else if (isHeavy) {
            // deserialize() gets an untyped pointer, so the object must be of the type that
            // input.type describes. A new one is made for each pass, and its construction and
            // destruction are part of the measured time.
            BenchSaveData read;
            serializer.deserialize(input.type, &read, input.payloads[index]);
        } else {
            BenchFlat read;
            serializer.deserialize(input.type, &read, input.payloads[index]);
        }
    }
    const std::chrono::duration<double, std::milli> passed = std::chrono::steady_clock::now() - start;
    // The time is the total of all iterations, not the average. A label is put together like
    // "Heavy_Deserialize_" plus the serializer's label.
    ReportOp(std::string(isHeavy ? "Heavy_" : "Light_") + (isReading ? "Deserialize_" : "Serialize_") + serializer.label,
             iterations, passed.count());
}

void AJsonBenchBehaviour::ReportOp(const std::string& label, int32_t iterations, double milliseconds) {
    const std::string last = label + " × " + std::to_string(iterations) + " → " + WithThreeDecimals(milliseconds);
    m_panel.Find("**/Last")->Get<Label>()->SetText("Last: " + last);
    Get<Velmora::Logging::IGlobalLogger>().Information("[AJson Bench] {0}", last);
}

}
