// A static game entity: a level, a resource, a product, a quest. It knows who it is, what the store still has to
// learn of it, and the player's own data of it.
//
// Entities live in shared_ptrs and belong to the model manager. A class of them describes itself so:
//
//   DESCRIBE(EpisodeModel) {
//       d.base<GEModel>().creates<GEModel, int, std::string>().tag(geModelAttribute, "user_episode");
//       d.field("seasonId", &EpisodeModel::seasonId).tag(modelField, "season_id");
//   }
#pragma once

#include "core/json/BaseModel.h"
#include "engine/base/Event.h"

namespace game {

class GEUserData;

// The tag with the name by which modifications call a class of entities, and the one by which the game server does:
// without it the player's data of them stays on this device.
inline constexpr const char* geModelAttribute = "geModelSynonym";
inline constexpr const char* serverModelType = "serverModelType";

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
    void setId(int id);
    const std::string& name() const { return name_; }
    void setName(std::string name);

    // A new entity stays Created when it is modified, and becomes Hidden when it is removed.
    GEMStatus status() const { return status_; }
    void setStatus(GEMStatus status);
    Event<GEModel*, GEMStatus> statusChangedEvent; // with the status before
    // Whether it is Removed or Hidden. Who links to the entity keeps this: it is still there when the entity isn't.
    std::shared_ptr<const bool> isRemoved() const { return removal_.isRemoved; }

    // Null until the player's data was loaded.
    const std::shared_ptr<GEUserData>& userData() const { return userData_; }
    void setUserData(std::shared_ptr<GEUserData> userData) { userData_ = std::move(userData); }
    // Whether changes of the player's data stay on this device.
    virtual bool isNonSynced() const { return false; }

    bool equals(const BaseModel& other) const override; // class, id and name
    std::string toString() const;

    static void describe(Describe<GEModel>&);

protected:
    // Sets a stored field; another value makes the entity Modified.
    template<class T> void change(T& field, std::type_identity_t<T> value) {
        if (value == field) return;
        setStatus(GEMStatus::Modified);
        field = std::move(value);
    }

private:
    struct Removal {
        Removal() = default;
        Removal(const Removal& other) : isRemoved(std::make_shared<bool>(*other.isRemoved)) {}
        std::shared_ptr<bool> isRemoved = std::make_shared<bool>(false);
    };

    std::string name_;
    GEMStatus status_ = GEMStatus::Created;
    Removal removal_;
    std::shared_ptr<GEUserData> userData_;
};

using GEModels = std::vector<std::shared_ptr<GEModel>>;

}
