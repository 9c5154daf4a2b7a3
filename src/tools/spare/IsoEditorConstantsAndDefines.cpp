/*
 * Describes mainDb as a field of the asset, under that name.
 */
#include "tools/spare/IsoEditorConstantsAndDefines.h"

namespace game {

DESCRIBE(IsoEditorConstantsAndDefines) {
    d.base<Assetlet>();
    d.field("mainDb", &IsoEditorConstantsAndDefines::mainDb);
}

}
