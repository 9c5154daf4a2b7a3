// Where one data file comes from, and whether it can be used yet.
#pragma once

#include "core/files/FileUtils.h"
#include "engine/base/Event.h"

namespace game {

enum class FileStatus { Loading, Available, NotAvailable };

// Keeps the status for the derived providers, which move it on with setStatus().
class IFileProvider {
public:
    explicit IFileProvider(FileUtils::FileUtilsOpArgs fileOpArgs, FileStatus status)
        : args_(std::move(fileOpArgs)), status_(status) {}
    virtual ~IFileProvider() = default;

    // A file is known by the name of its sandbox copy, which may differ from the shipped name.
    const std::string& fileName() const { return args_.sandBoxFileName; }
    const FileUtils::FileUtilsOpArgs& fileOpArgs() const { return args_; } // to read it
    FileStatus currentFileStatus() const { return status_; }
    Event<FileStatus> currentFileStatusChanged;

protected:
    void setStatus(FileStatus status) {
        // The new status is stored before the event is raised, so a listener that asks
        // currentFileStatus() sees it. Setting the same status again raises nothing.
        if (std::exchange(status_, status) != status) currentFileStatusChanged.raise(status);
    }

private:
    const FileUtils::FileUtilsOpArgs args_;
    FileStatus status_;
};

}
