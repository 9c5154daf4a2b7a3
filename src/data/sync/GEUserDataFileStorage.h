// The player's progress on this device: one JSON document in one file.
//
//   {"resources":{"gold":{"count":300}}, "lvls":{"12":{"state":3}}, …}
//
// By class of user data and name of the entity it holds the fields that aren't at their defaults. What belongs to
// entities that the game doesn't know at the moment, such as the levels of a pack, stays in it.
//
// The file is replaced as a whole, so whatever must never be saved without the progress stands in it as well. Main
// thread only.
#pragma once

#include "core/files/SavedDocument.h"
#include "data/entities/GEUserData.h"
#include "data/providers/AbstractModelProvider.h"

namespace game {

class GEUserDataFileStorage : public std::enable_shared_from_this<GEUserDataFileStorage> {
public:
    using UserDataTypes = OrderedMap<const Type*, const Type*>; // by the types of their entities

    GEUserDataFileStorage(const std::string& fileName, UserDataTypes userDataTypes);
    void init(); // begins to read the file

    // Calls back once the file is read: at once when it already is. Everything below waits for that.
    void load(Action<> done);
    const JSONNode& data() const { return data_; } // nothing before

    void read(GEUserData& userData) const; // what isn't stored keeps its value
    void write(const GEUserData& userData) { write(userData, data_); }
    static void write(const GEUserData& userData, const JSONNode& document); // into any such document
    void clear();                                                            // no entity has any data
    // Keeps a dated copy of all of it beside the file, for 30 days at least.
    void copy(Action<bool> done) const;
    void save(Action<bool> done) { SavedDocument::write(path_, data_, std::move(done)); }

    // Makes the entities of a type that exist only in the progress: one for each name in their section.
    std::shared_ptr<AbstractModelProvider> getPartialModelProvider(const Type& modelType);

private:
    void onRead(const JSONClass& document);

    const std::filesystem::path path_;
    const UserDataTypes userDataTypes_;
    JSONNode data_;
    Event<> loaded_;
};

}
