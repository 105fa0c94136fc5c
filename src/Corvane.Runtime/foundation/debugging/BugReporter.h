#pragma once

#include <filesystem>
#include <string>
#include <utility>
#include <vector>

#include "Engine/Drawing/Texture.h"
#include "Engine/Routine.h"
#include "base/Fields.h"

namespace Corvane {

// Files a bug into the developers' issue tracker, through a relay that creates the issue.
//
//     BugReporter reporter(settings->url, settings->gitlabProject, settings->assignees);
//     reporter.APIKEY = …;
//     auto report = reporter.Report("The gate is open", "It should be shut.", Drawing::Capture());
//     co_await report.Send();
class BugReporter {
public:
    using Specs = std::vector<std::pair<std::string, std::string>>;  // names and values, in order

    struct Attachement {
        std::string name;  // for an uploaded file, the name that the relay returned
        std::string data;  // Base64 where it is binary; empty for an uploaded file
        bool isBinary = false, isUploaded = false;
        FIELDS(Attachement, name, data, isBinary, isUploaded)
    };

    // One report. It must outlive its routines, which throw an Error when the relay can't be reached or refuses.
    class BugReport {
    public:
        BugReport(std::string url, std::string project, Specs defaultSpecs)
            : url(std::move(url)), project(std::move(project)), specs(std::move(defaultSpecs)) {}

        std::string url, project;
        std::string key;  // authenticates the sender at the relay; never logged
        std::vector<Attachement> files;
        Specs specs;
        std::string title, description;  // Markdown
        std::string repoStatus;          // version of the sources, if known
        std::vector<std::string> labels, assignees;

        void AttachData(std::string fileName, std::string rawData, bool isBinary);
        void SetSpec(const std::string& name, std::string value);
        // For large files. An empty file, or one that the relay refuses, is not attached; the log names the reason.
        Routine UploadFile(std::filesystem::path filePath);
        Routine Send();

    private:
        std::string DescriptionWithFacts() const;
    };

    BugReporter(std::string url, std::string project, std::vector<std::string> defaultAssignees)
        : URL(std::move(url)), project(std::move(project)), defaultAssignees(std::move(defaultAssignees)) {}

    const std::string URL, project;
    const std::vector<std::string> defaultAssignees;
    std::string APIKEY;  // comes from the deployment; set it after construction

    BugReport Report(std::string title, std::string description, const TexturePtr& screenshot) const;
    static Specs GetSpecs();  // of this device and build
};

}  // namespace Corvane
