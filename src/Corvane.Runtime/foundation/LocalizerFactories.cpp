/*
 * Creates localizers from XML, either from assets through a loader or from one server download.
 * XmlLocalizerFactory loads the wanted language together with English and merges them once both
 * have arrived. HttpLocalisationFactory fetches all languages at once and shares the Download
 * between its operations; the first to step after the reply sorts it by language, and later ones
 * read the sorted documents.
 */
#include "Corvane.Runtime/foundation/LocalizerFactories.h"

#include <sstream>

#include "Corvane.Runtime/foundation/InstantOperation.h"
#include "Corvane.Runtime/foundation/TextTables.h"
#include "Corvane.Runtime/foundation/XmlLocalizer.h"
#include "Engine/WebRequest.h"
#include "base/Text.h"

namespace Corvane {
namespace {

constexpr double fetchTimeout = 300;  // seconds

class XmlLocalizerCreateOperation : public LocalizerOperation {
public:
    explicit XmlLocalizerCreateOperation(std::vector<std::shared_ptr<AssetsOperation>> loading)
        : loading_(std::move(loading)) {
        // The same operations are kept in loading_ as well, because the dependants' base type has
        // no Result.
        for (const auto& operation : loading_) AddDependantOperation(operation);
    }

protected:
    void Update() override {
        if (UpdateDependantOperations()) return;
        // After a failed or cancelled load no localizer is built. SetDone still ends the
        // operation, and the dependants' state makes the outcome a failure.
        if (!IsFaulted() && !IsCancelled()) {
            const auto localizer = std::make_shared<XmlLocalizer>();
            for (const auto& operation : loading_) {  // one operation for each language, the wanted one first
                // Each language is gathered on its own and then merged as a whole, so the order of
                // loading_ settles which goes in first. Assets that aren't text are passed over.
                XmlLocalizer language;
                for (const auto& asset : operation->Result())
                    if (const auto* text = dynamic_cast<const TextAsset*>(asset.get()))
                        language.AddDocument(text->text, asset->name);
                localizer->FillGaps(language);
            }
            SetResult(localizer);
            SetProgress(1);
        }
        SetDone();
    }

private:
    const std::vector<std::shared_ptr<AssetsOperation>> loading_;
};

void SortByLanguage(const std::string& xml, HttpLocalisationFactory::Download& download) {
    const pugi::xml_document all = ParseTextTables(xml, "from the server");
    for (const pugi::xpath_node table : all.select_nodes("//table")) {
        pugi::xml_document own;
        // Each table gets a root of its own, because AddDocument takes whole documents. A reply
        // with one French and one German table yields one document under each name.
        own.append_child("localize").append_copy(table.node());
        std::ostringstream text;
        own.save(text, "", pugi::format_raw);
        // The attribute must match the name from EnumName, by which the operation searches.
        download.documents[table.node().attribute("language").value()].push_back(std::move(text).str());
    }
}

class HttpLocalizerOperation : public LocalizerOperation {
public:
    HttpLocalizerOperation(std::shared_ptr<HttpLocalisationFactory::Download> download, std::string language)
        : download_(std::move(download)), language_(std::move(language)) {}

protected:
    void Update() override {
        if (const std::shared_ptr<WebRequest> request = download_->request) {
            if (!request->IsDone()) return SetProgress(request->Progress());
            // The request stays set after a failure, which is how Create knows to fetch again.
            if (!request->ErrorText().empty()) return Fail(request->ErrorText());
            SortByLanguage(request->Text(), *download_);
            // Cleared only after sorting succeeded, so an exception there also leads to a new
            // download. From here on other operations skip straight to the documents.
            download_->request = nullptr;
        }
        // A language that the server doesn't have is no error: the operation succeeds with a null
        // result.
        if (const auto found = download_->documents.find(language_); found != download_->documents.end()) {
            const auto localizer = std::make_shared<XmlLocalizer>();
            for (const std::string& document : found->second) localizer->AddDocument(document, language_);
            SetResult(localizer);
        }
        SetProgress(1);
        SetDone();
    }

private:
    const std::shared_ptr<HttpLocalisationFactory::Download> download_;
    const std::string language_;
};

}  // namespace

std::string XmlLocalizerFactory::PathOf(SystemLanguage language) const {
    return (path_ / LowerCase(EnumName(language))).string();
}

bool XmlLocalizerFactory::Has(SystemLanguage language) const {
    return loader_->Has(PathOf(language));
}

std::shared_ptr<LocalizerOperation> XmlLocalizerFactory::Create(SystemLanguage language) {
    const bool isEnglish = language == SystemLanguage::English;
    // English isn't checked first; its load goes ahead and reports any failure itself.
    if (!isEnglish && !Has(language)) return std::make_shared<InstantOperation<std::shared_ptr<ILocalizer>>>(nullptr);
    // French loads French, then English; English loads just itself.
    std::vector<std::shared_ptr<AssetsOperation>> loading{loader_->LoadAllAssetAsync(PathOf(language), 1)};
    if (!isEnglish) loading.push_back(loader_->LoadAllAssetAsync(PathOf(SystemLanguage::English), 1));
    return std::make_shared<XmlLocalizerCreateOperation>(std::move(loading));
}

HttpLocalisationFactory::HttpLocalisationFactory(std::string uri) : uri_(std::move(uri)) {}

std::shared_ptr<LocalizerOperation> HttpLocalisationFactory::Create(SystemLanguage language) {
    // A sorted download has no request any more, so one that is done but still set has given no
    // texts yet. One still running is shared, not sent twice.
    const bool failed = download_ && download_->request && download_->request->IsDone();
    if (!download_ || failed) {
        // A new object rather than a cleared one, because earlier operations may still hold the
        // old.
        download_ = std::make_shared<Download>();
        download_->request = std::make_shared<WebRequest>(uri_);
        download_->request->timeout = fetchTimeout;
        download_->request->Send();
    }
    return std::make_shared<HttpLocalizerOperation>(download_, std::string(EnumName(language)));
}

void HttpLocalisationFactory::ClearCache() {
    // Operations under way keep their share of the download; the next Create fetches again.
    download_ = nullptr;
}

}  // namespace Corvane
