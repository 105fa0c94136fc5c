// Sends invalid bodies to every registered request.

#include <gmock/gmock.h>
#include <sqlite3.h>

#include "clientdll/Request.h"
#include "tests/clientdll/Phone.h"

using namespace Korrund;
using Corvane::Kind;

namespace {

// A value of that type in which each text is `text` and each number is `number`.
std::string FilledWith(const Corvane::Type& type, const std::string& text, const std::string& number) {
    if (type.kind == Kind::Optional) return FilledWith(*type.element, text, number);
    if (type.kind == Kind::List) return "[" + FilledWith(*type.element, text, number) + "]";
    if (type.kind == Kind::Bool) return "true";
    if (type.kind != Kind::Record) return type.kind == Kind::Text || type.kind == Kind::RawJson ? text : number;
    std::string members;
    for (const Corvane::Field& field : type.fields)
        members +=
            (members.empty() ? "\"" : ",\"") + std::string(field.name) + "\":" + FilledWith(*field.type, text, number);
    return "{" + members + "}";
}

std::vector<std::string> WrongBodies(const Corvane::Type& type) {
    const std::string huge = '"' + std::string(200'000, 'x') + '"';
    std::vector<std::string> bodies = {
        "", "{}", "[]", "null", "[broken", std::string(5000, '['), FilledWith(type, huge, "1")};
    for (const char* number :
         {"-1", "0", "255", "2147483647", "-2147483648", "4294967295", "18446744073709551615", "1e38"})
        if (const std::string body = FilledWith(type, R"("\u0000")", number); body != bodies.back())
            bodies.push_back(body);
    return bodies;
}

class WorldFile {
public:
    explicit WorldFile(const Phone& phone) { sqlite3_open((phone.folder / "world/world.db").c_str(), &file_); }
    ~WorldFile() { sqlite3_close(file_); }

    std::int64_t Version() { return Ask("PRAGMA data_version"); }  // changes with each write
    std::int64_t LongestRecord() { return Ask("SELECT max(length(text)) FROM records"); }

private:
    std::int64_t Ask(const char* question) {
        std::int64_t answer = 0;
        const auto take = [](void* to, int, char** row, char**) {
            *static_cast<std::int64_t*>(to) = std::stoll(row[0]);
            return 0;
        };
        EXPECT_EQ(sqlite3_exec(file_, question, take, &answer, nullptr), SQLITE_OK);
        return answer;
    }

    sqlite3* file_ = nullptr;
};

bool WasRefused(const Request& request, const std::vector<std::string>& told) {
    const std::string answer = (request.terms ? ResultNameOf(request.name) : std::string(request.refusedAs)) + " ";
    const auto found = std::ranges::find_if(told, [&](const std::string& line) { return line.starts_with(answer); });
    if (!request.terms) return found != told.end() || (!told.empty() && told[0].starts_with("warning"));
    EXPECT_NE(found, told.end()) << "no answer";
    return found == told.end() || RefusalIn(*request.terms, found->substr(answer.size()));
}

}  // namespace

TEST(Requests, AWrongBodyIsRefusedOrSoundAndARefusalChangesNothing) {
    Phone phone;
    phone.LogIn("mira");
    phone.Command("step 0.0001");  // too short for the clock to advance, so nothing becomes due
    WorldFile file(phone);
    int players = 0;
    for (const Request* request : Request::All())
        for (const std::string& body : request->answer ? WrongBodies(*request->bodyType) : std::vector<std::string>()) {
            SCOPED_TRACE(std::string(request->name) + " " + body.substr(0, 80));
            phone.told.clear();  // the previous request may also have led to the lobby
            NATIVE_CALL(phone, EnterLoginScreen);
            NATIVE_CALL(phone, UserIdLogin, ("mira" + std::to_string(players++)).c_str(), "{}");
            ASSERT_EQ(phone.Until("proxy lobby"), "proxy lobby");
            phone.told.clear();
            const std::int64_t version = file.Version();
            const std::string document = phone.Doc("/game/player");

            ASSERT_TRUE(phone.Send(std::string(request->name), body));
            phone.Frame();
            EXPECT_THAT(phone.told, Each(Not(AnyOf(testing::StartsWith("fault"), testing::StartsWith("error")))));
            if (WasRefused(*request, phone.told)) {
                EXPECT_EQ(file.Version(), version);
                EXPECT_EQ(phone.Doc("/game/player"), document);
            } else if (file.Version() != version) {
                EXPECT_LT(file.LongestRecord(), 100'000);
                for (const char* balance : {"gold", "gems", "herotoken", "xp", "medals"})
                    EXPECT_THAT(std::stoll(phone.Doc(std::string("/game/player/") + balance)),
                                testing::AllOf(testing::Ge(0), testing::Lt(100'000)));
            }
        }
}
