#pragma once

#include "Game/Testers/JsonBenchmark/BenchRecords.h"

namespace Game::Testers::JsonBenchmark::BenchModels {

BenchFlat MakeFlat();
BenchSaveData MakeSaveData();

}
