// Several rewards as one: gold that came in several parts is one sum.
#pragma once

#include "data/entities/UDModification.h"

namespace game {

UDModifications summedGoods(const UDModifications& parts);

}
