#include <gmock/gmock.h>
#include <unistd.h>

#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/SceneFile/SceneFiles.h"
#include "Engine/Scenes.h"
#include "base/Error.h"
#include "base/Files.h"

namespace Corvane {
namespace {

using testing::HasSubstr;
using testing::ThrowsMessage;

class Sign : public Component {
public:
    void SetText(std::string_view text) { said = text; }
    void Created() { created = said; }
    std::string said, created;
    float size = 0;
    Ref<SceneObject> beside;
};
ELEMENT(Sign).Value("text", &Sign::SetText).Value("size", &Sign::size).Value("beside", &Sign::beside);

class Row : public Component {
public:
    Ref<Sign> title;
    PARTS(title)
};
ELEMENT(Row);

class Page : public Component {
public:
    Ref<Sign> head;
    Maybe<Sign> foot;
    std::vector<Ref<Row>> rows;
    Ref<Row> prototype;
    PARTS(head, foot, rows, prototype)
};
ELEMENT(Page).With<Sign>();

class SceneFilesTest : public testing::Test {
protected:
    SceneFilesTest() {
        WriteFile(folder / "templates/rows.xml", R"(<templates>
            <template name="TitledRow" text="none" size="10">
                <Row height="80"><Sign id="title" text="{text}!" size="{size}"/><Object slot="true" name="inside"/></Row>
            </template></templates>)");
        SceneFiles::SetFolder(folder);
        Scenes::SetBuilder(SceneFiles::Build);
    }
    ~SceneFilesTest() override {
        Engine::Reset();
        std::filesystem::remove_all(folder);
    }
    Page& Load(const std::string& xml) {
        WriteFile(folder / "scenes/Page.xml", xml);
        return *Scenes::Load("Page", LoadMode::Replace).Roots()[0]->Get<Page>();
    }
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("mirevale-scenes-" + std::to_string(getpid()));
};

TEST_F(SceneFilesTest, ElementsBecomeTheFieldsOfTheView) {
    Page& page = Load(R"(<Page Sign.text="page">
        <Sign id="head" text="Hello" beside="late" left="10" right="20" top="50%" height="30"/>
        <TitledRow id="rows[1]" text="second" top="5"><Object name="late"/></TitledRow>
        <TitledRow id="rows[0]"/>
        <TitledRow id="prototype" prototype="true" text="copied" size="3"/>
    </Page>)");
    EXPECT_EQ(page.head->created, "Hello");
    EXPECT_FALSE(page.foot);
    EXPECT_EQ(page.rows.at(0)->title->said, "none!");
    EXPECT_EQ(page.rows.at(1)->title->said, "second!");
    EXPECT_EQ(page.head->beside->Parent()->Name(), "inside");
    EXPECT_EQ(page.head->Object().Place().AnchorMax().y, 0.5f);
    EXPECT_EQ(page.rows[1]->Object().Place().GetRect().height, 80);

    EXPECT_FALSE(page.prototype->Object().IsActive());
    SceneObject& copy = MakeCopy(page.prototype->Object(), &page.Object());
    EXPECT_EQ(copy.Get<Row>()->title->created, "copied!");
    EXPECT_EQ(copy.Get<Row>()->title->size, 3);
}

TEST_F(SceneFilesTest, MistakesNameTheLine) {
    const std::pair<const char*, const char*> cases[] = {
        {"<Page>\n<Sign id='head'/>\n<Sing/></Page>", "Page.xml:3: there is no element Sing"},
        {"<Page>\n<Sign id='head' size='big'/></Page>", "Page.xml:2: size: \"big\""},
        {"<Page>\n<Sign id='head' colour='red'/></Page>", "Page.xml:2: Sign has no attribute colour"},
        {"<Page>\n<Sign id='haed'/></Page>", "Page.xml:2: no field takes the id haed"},
        {"<Page>\n<Row id='head'/></Page>", "head has to be a Sign"},
        {"<Page/>", "Page needs an element with the id head"},
        {"<Page>\n<Sign id='head' left='1x'/></Page>", "is no length"},
        {"<Page>\n<Sign id='head'></Page>", "Page.xml:2"},
    };
    for (const auto& [xml, message] : cases)
        EXPECT_THAT([&] { Load(xml); }, ThrowsMessage<Error>(HasSubstr(message))) << xml;
    EXPECT_EQ(SceneFiles::CheckAll().size(), 1u);
}

}  // namespace
}  // namespace Corvane
