// A static game entity: a level, a resource, a product, a quest. It knows who it is, what the store still has to
// learn of it, and the player's own data of it.
//
// Entities live in shared_ptrs and belong to the model manager. A class of them describes itself so:
//
//   DESCRIBE(EpisodeModel) {
//       d.base<GEModel>().creates<GEModel, int, std::string>().tag(GEModelAttribute, "user_episode");
//       d.field("SeasonId", &EpisodeModel::SeasonId).tag(ModelField, "season_id");
//   }
#pragma once

#include "core/util/BaseModel.h"
#include "engine/base/Event.h"

namespace game {

class GEUserData;

// The tag with the name by which modifications call a class of entities, and the one by which the game server does:
// without it the player's data of them stays on this device.
inline constexpr const char* GEModelAttribute = "geModelSynonym";
inline constexpr const char* ServerModelType = "serverModelType";

class GEModel : public BaseModel, public std::enable_shared_from_this<GEModel> {
public:
    enum class GEMStatus {
        Actual,   // as in the store
        Created,  // new: to be saved
        Modified, // to be saved
        Removed,  // to be deleted from the store
        Hidden,   // created and removed again: to be deleted, in case it was saved meanwhile
    };

    explicit GEModel(int id = 0, std::string name = {}); // Created

    // A change of the id or the name makes the entity Modified.
    void SetId(int id);
    const std::string& Name() const { return name_; }
    void SetName(std::string name);

    // A new entity stays Created when it is modified, and becomes Hidden when it is removed.
    GEMStatus status() const { return status_; }
    void SetStatus(GEMStatus status);
    Event<GEModel*, GEMStatus> StatusChangedEvent; // with the status before

    // Null until the player's data was loaded.
    const std::shared_ptr<GEUserData>& UserData() const { return userData_; }
    void SetUserData(std::shared_ptr<GEUserData> userData) { userData_ = std::move(userData); }
    // Whether changes of the player's data stay on this device.
    virtual bool IsNonSynced() const { return false; }

    bool Equals(const BaseModel& other) const override; // class, id and name
    std::string ToString() const;

    static void describe(Describe<GEModel>&);

private:
    std::string name_;
    GEMStatus status_ = GEMStatus::Created;
    std::shared_ptr<GEUserData> userData_;
};

using GEModels = std::vector<std::shared_ptr<GEModel>>;

}
