// The player's own data of one game entity: a set of named fields, which change through modifications only. Each
// kind of entity has a class of its own, which declares the fields:
//
//   class EpisodeUserData : public GEUserData {
//   public:
//       using GEUserData::GEUserData;
//       GEUDFieldNumeric isOpened{*this, "is_opened", 0, SyncStrategy::Max};
//       static void describe(Describe<EpisodeUserData>&);
//   };
//   DESCRIBE(EpisodeUserData) {
//       d.base<GEUserData>().creates<GEUserData, GEModelRef>().tag(geUserDataSection, "episodes");
//   }
//
// Main thread only; the fields are stored in the order of their declaration.
#pragma once

#include "data/entities/GEModel.h"
#include "data/entities/GEUDFieldNumeric.h"
#include "data/entities/GEUDFieldString.h"
#include "data/entities/UDModification.h"

namespace game {

// The tag with the name of the part of the stored progress that holds the data of this class.
inline constexpr const char* geUserDataSection = "section";

using GEModelRef = std::reference_wrapper<GEModel>;

class GEUserData : public Described, public std::enable_shared_from_this<GEUserData> {
public:
    explicit GEUserData(GEModel& model) : model_(model.weak_from_this()) {}

    // Gives the model new data of this class, with all fields at their defaults.
    static std::shared_ptr<GEUserData> create(const Type& userDataType, GEModel& model);

    std::shared_ptr<GEModel> model() const { return model_.lock(); } // null when it is no more

    const std::vector<GEUDField*>& fields() const { return fields_; }
    GEUDField* field(std::string_view name) const; // null when there is none

    bool isChanged() const; // anything that was not yet saved
    void markAsSaved();
    void reset();

    // The steps of applying a modification, for the manager: first what it brings with it is appended to the list
    // (not for one from the server), then it may be replaced, then one of the setters takes it.
    virtual void addCollateralModifications(const UDModification& modification, UDModifications& list) const;
    virtual std::shared_ptr<UDModification> preprocessModification(
        std::shared_ptr<UDModification> modification, bool serverSync) const;

    // By the rule of the field; `force` sets the value as it is. An unknown field is logged, one of the wrong kind
    // throws.
    virtual void setIntValue(const std::string& fieldName, UDChange change, int64_t applyTime = -1,
                             bool serverSync = false, bool force = false);
    // Ignored when the field's text is newer.
    void setStringValue(const std::string& fieldName, const std::string& value, int64_t applyTime);

    // Whether a numeric field can take the change as it is, without clamping.
    virtual bool checkValueOnOutOfRange(const std::string& fieldName, UDChange change) const;

    static void describe(Describe<GEUserData>&);

private:
    friend class GEUDField;

    std::weak_ptr<GEModel> model_;
    std::vector<GEUDField*> fields_;
};

}
