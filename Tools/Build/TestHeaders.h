// What every test needs besides.
#pragma once

#include "Tools/Build/StandardHeaders.h"

#include <gtest/gtest.h>
