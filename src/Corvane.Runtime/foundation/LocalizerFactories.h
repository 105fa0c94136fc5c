#pragma once

#include <filesystem>
#include <map>
#include <vector>

#include "Corvane.Runtime/foundation/IAssetLoader.h"
#include "Corvane.Runtime/foundation/ILocalizer.h"

namespace Corvane {

class WebRequest;

// Reads texts from content: every text below the path and the language's name, such as "localisation/english". Missing
// rows are taken from English; a language without any texts gives null.
class XmlLocalizerFactory : public ILocalizerFactory {
public:
    XmlLocalizerFactory(std::shared_ptr<IAssetLoader> loader, std::filesystem::path path)
        : loader_(std::move(loader)), path_(std::move(path)) {}
    bool Has(SystemLanguage language) const;
    std::shared_ptr<LocalizerOperation> Create(SystemLanguage language) override;

private:
    std::string PathOf(SystemLanguage language) const;

    const std::shared_ptr<IAssetLoader> loader_;
    const std::filesystem::path path_;
};

// Texts from one document on a web server, whose tables name their language: <table name="gui" language="French">. It's
// fetched when the first language is asked for.
class HttpLocalisationFactory : public ILocalizerFactory {
public:
    explicit HttpLocalisationFactory(std::string uri);
    std::shared_ptr<LocalizerOperation> Create(SystemLanguage language) override;
    void ClearCache();  // the next Create fetches again

    struct Download {
        std::shared_ptr<WebRequest> request;                        // null after a successful request
        std::map<std::string, std::vector<std::string>> documents;  // by language
    };

private:
    const std::string uri_;
    std::shared_ptr<Download> download_;
};

}  // namespace Corvane
