// Where one data file comes from, and whether it can be used yet.
#pragma once

#include "core/files/FileUtils.h"
#include "engine/base/Event.h"

namespace game {

enum class FileStatus { Loading, Available, NotAvailable };

// The base keeps the arguments and the status; derived classes report their progress through
// setStatus.
class IFileProvider {
public:
    explicit IFileProvider(FileUtils::FileUtilsOpArgs fileOpArgs, FileStatus status)
        : args_(std::move(fileOpArgs)), status_(status) {}
    virtual ~IFileProvider() = default;

    const std::string& FileName() const { return args_.sandBoxFileName; }
    const FileUtils::FileUtilsOpArgs& FileOpArgs() const { return args_; } // to read it
    FileStatus CurrentFileStatus() const { return status_; }
    Event<FileStatus> CurrentFileStatusChanged;

protected:
    void setStatus(FileStatus status) {
        // The status is stored before the event is raised, so listeners that ask CurrentFileStatus
        // get the new one. Setting Available on Available raises nothing.
        if (std::exchange(status_, status) != status) CurrentFileStatusChanged.raise(status);
    }

private:
    // Constant, since FileName and FileOpArgs hand out references into it.
    const FileUtils::FileUtilsOpArgs args_;
    FileStatus status_;
};

}
