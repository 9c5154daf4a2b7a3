/*
 * Loads a text file from the sandbox, after renewing it from the shipped one where needed.
 * `beginLoadData` calls `PrepareFile`, which may go through `CopyShipped`, and then `ReadFile`. An
 * empty value tells the caller that nothing could be read.
 */
#include "data/providers/FileModelProviderStorageDriver.h"

#include "core/files/FileUtils.h"
#include "core/i18n/Localization.h"
#include "core/ports/Toast.h"

namespace game {

using enum FileUtils::StorageType;

void FileModelProviderStorageDriver::beginLoadData(const ModelFilters&, Action<Value> answer) {
    PrepareFile({this, [this, answer = std::move(answer)](bool isThere) {
                     if (isThere)
                         ReadFile(answer);
                     else
                         answer(Value());
                 }});
}

void FileModelProviderStorageDriver::PrepareFile(Action<bool> answer) {
    bool isThere = FileUtils::Exist(fileName_, sandbox);
    // With a `fileVersion_` of 3, a file of version 3 or 4 is used as it is, and one of version 2
    // goes on to the steps below.
    if (isThere && FileUtils::GetFileVersion(fileName_) >= fileVersion_) return answer(true);
    // With nothing shipped, an outdated file still serves. If `failOnAbsense_` is set, the copy is
    // tried all the same, and its failure is reported.
    if (!failOnAbsense_ && !FileUtils::Exist(fileName_, bundle)) return answer(isThere);
    CopyShipped({this, [=, this](bool copied) {
                     // The version is set after a successful copy, so a failed one is tried again
                     // at the next load.
                     if (copied)
                         FileUtils::SetFileVersion(fileName_, fileVersion_, true);
                     else
                         Toast::Log(Localization::Get("no_room_on_device"), Toast::LogLevel::Error, 10);
                     // After a failed copy the older file, if there is one, is read.
                     answer(copied || isThere);
                 }});
}

void FileModelProviderStorageDriver::CopyShipped(Action<bool> answer) {
    FileUtils::copyFileToSandbox(
        {sandbox, fileName_},
        [answer = std::move(answer)](const std::optional<std::string>& copied) {
            answer(copied.has_value());
        },
        true);
}

void FileModelProviderStorageDriver::ReadFile(Action<Value> answer) {
    FileUtils::ReadFile({sandbox, fileName_}, [=](const std::optional<std::string>& text) {
        answer(text ? Value(*text) : Value());
    });
}

}
