// Turns the content folder into what the game reads:
//
//   resources.pack, bundles/<name>, bundles/manifest, shipped/… with the databases
//   online/<name>_<hash>: the bundles that don't ship, for a server to give out
//   friends/<name>.png: the faces of the people whom the game's server plays, and those that players choose, avatar_<name>.png
//
// Only what changed is packed again: a file, something that it uses, or a class that it names. After an error all that
// was there before stays as it is.
#pragma once

#include "packer/Memory.h"

namespace packer {

class KnownNames;

class Packer {
public:
    Packer(const std::string& content, std::string target);

    bool run(); // false after errors

    Problems problems;
    std::set<std::string> packed; // the files that were read anew

private:
    using Names = std::set<std::string>;
    class Content;

    Names findSources() const;
    void forget(const Names& sources); // what is gone, and what lacks its packed file
    void pack(const Names& files);
    void remember(const Work& work);
    void joinImported(); // what the game's own kinds say of all their files together
    std::vector<engine::Importer::File> join(const std::vector<Work*>& works) const; // all of one kind
    void blame(const std::vector<Work*>& works, const std::string& failure) const;
    void joinTexts(); // of all *.texts.csv
    void packFeeders();
    void findLinks();
    void addRows(KnownNames& names) const; // those of databases that have a name
    void addFilmPlaces(KnownNames& names) const;
    void addReminders(KnownNames& names) const;
    void addPictures(KnownNames& names) const; // of blocks
    void findDependencies();
    void packDatabases();
    void drawFaces();
    void packFilms(); // of shipped/
    void writeBundles();
    void writeBundle(const std::string& bundle);
    Data describeBundles() const;                          // the fields of the game's BundlesSources
    Data listPopups() const;                               // those of its PopupsList
    std::vector<engine::PackedAsset> listVersions() const; // of what is in shipped/
    bool hasVersions() const;                              // the built-in bundle, and the present ones
    void readProject();
    void writeManifest();
    void copyShipped();
    void removeOthers(const std::string& folder, const Names& names);

    std::string fileOf(const std::string& bundle) const;
    std::string onlineFile(const std::string& name) const;
    std::string databaseFile(const std::string& folder) const; // of databases/<name>/

    Files files_;
    std::string target_;
    Bytes texts_; // the one table of what players read; empty when there is none
    Names textKeys_;
    // What doesn't ship: bundles, and the packages in which some of them travel together.
    Names later_;
    std::map<std::string, std::vector<std::string>> packages_;
    Memory memory_;                                                // of the last run, then of this one
    std::map<std::string, std::unique_ptr<Work>> works_;           // of what is packed now, by file
    Names staleBundles_, staleDatabases_;                          // the latter by folder
    std::vector<Work> films_;                                      // those that ship as files of their own
    std::map<std::string, std::vector<std::string>> dependencies_; // of each bundle, in loading order
};

}
