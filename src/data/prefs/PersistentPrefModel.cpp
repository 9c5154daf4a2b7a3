#include "data/prefs/PersistentPrefModel.h"

namespace game {

DESCRIBE(PersistentPrefModel) {
    d.base<GEModel>()
        .creates<GEModel, int, std::string>()
        .tag(geModelAttribute, "persistentPref")
        .tag(serverModelType, "PersistentPrefs");
}
DESCRIBE(PersistentPrefUserData) {
    d.base<GEUserData>().creates<GEUserData, GEModelRef>().tag(geUserDataSection, "PersistentPrefsUD");
}

}
