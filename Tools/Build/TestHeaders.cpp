#include "Tools/Build/TestHeaders.h"
