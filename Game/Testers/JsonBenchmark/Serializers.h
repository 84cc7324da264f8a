#pragma once

#include <string>

#include "Engine/Records/Record.h"

namespace Game::Testers::JsonBenchmark {

struct Serializer {
    const char* label;
    std::string (*serialize)(const Engine::RecordType& type, const void* record);
    // `record` must be newly created, because members that are missing in the text keep their values. Throws if the
    // text is not valid.
    void (*deserialize)(const Engine::RecordType& type, void* record, const std::string& text);
};

// The game's serializer for saves, its more tolerant one for configuration, and the nlohmann library for comparison.
extern const Serializer Serializers[3];

}
