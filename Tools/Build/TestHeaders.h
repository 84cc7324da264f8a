// Precompiled headers for tests, in addition to StandardHeaders.h.
#pragma once

#include "Tools/Build/StandardHeaders.h"

#include <gtest/gtest.h>
