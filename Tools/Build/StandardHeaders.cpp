#include "StandardHeaders.h"
