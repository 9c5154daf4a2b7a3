#include "data/json/FileModelProviderStorageDriver.h"

#include "core/files/FileUtils.h"
#include "core/i18n/Localization.h"
#include "core/ports/Toast.h"

namespace game {

using enum FileUtils::StorageType;

void FileModelProviderStorageDriver::beginLoadData(const ModelFilters&, Action<Value> answer) {
    prepareFile({this, [this, answer = std::move(answer)](bool isThere) {
                     if (isThere)
                         readFile(answer);
                     else
                         answer(Value());
                 }});
}

void FileModelProviderStorageDriver::prepareFile(Action<bool> answer) {
    bool isThere = FileUtils::exist(fileName_, sandbox);
    bool isCurrent = fileVersion_ == anyVersion || FileUtils::getFileVersion(fileName_) == fileVersion_;
    if (isThere && isCurrent) return answer(true);
    if (!failOnAbsense_ && !FileUtils::exist(fileName_, bundle)) return answer(isThere);
    copyShipped({this, [=, this](bool copied) {
                     if (copied)
                         FileUtils::setFileVersion(fileName_, fileVersion_, true);
                     else
                         Toast::log(Localization::get(
                                        FileUtils::whyNotCopied(FileUtils::getBundlePathToFile(fileName_))),
                                    Toast::LogLevel::Error, 10);
                     answer(copied || isThere);
                 }});
}

void FileModelProviderStorageDriver::copyShipped(Action<bool> answer) {
    FileUtils::copyFileToSandbox(
        {sandbox, fileName_},
        [answer = std::move(answer)](const std::optional<std::string>& copied) {
            answer(copied.has_value());
        },
        true);
}

void FileModelProviderStorageDriver::readFile(Action<Value> answer) {
    FileUtils::readFile({sandbox, fileName_}, [=](const std::optional<std::string>& text) {
        answer(text ? Value(*text) : Value());
    });
}

}
