#include <gmock/gmock.h>
#include <unistd.h>

#include "Engine/Engine.h"
#include "Engine/Layout/Layout.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/SceneFile/SceneFiles.h"
#include "Engine/Scenes.h"
#include "Engine/Text/Fonts.h"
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
            </template>
            <template name="Nest"><Object><Nest/></Object></template></templates>)");
        SceneFiles::SetFolder(folder);
        Scenes::SetBuilder(SceneFiles::Build);
    }
    ~SceneFilesTest() override {
        Engine::Reset();
        std::filesystem::remove_all(folder);
    }
    SceneObject& LoadObject(const std::string& xml) {
        WriteFile(folder / "scenes/Page.xml", xml);
        return *Scenes::Load("Page", LoadMode::Replace).Roots()[0];
    }
    Page& Load(const std::string& xml) { return *LoadObject(xml).Get<Page>(); }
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

// Left edge and width of the element "it", in a page with a width of 400.
std::pair<float, float> PlaceOf(SceneObject& page) {
    SceneObject& it = *page.FindBelow("it");
    page.Place().SetSize({400, 100});
    Layout::Rebuild(page);
    const Rect area = it.Place().GetRect();
    return {it.Place().ToWorld({area.x, 0, 0}).x - page.Place().ToWorld({-200, 0, 0}).x, area.width};
}

TEST_F(SceneFilesTest, ReadFromTheRightLeftAndRightChangePlaces) {
    const struct {
        const char* element;
        std::pair<float, float> fromLeft, fromRight;
    } cases[] = {
        {"<Object name='it' left='30' width='100'/>", {30, 100}, {270, 100}},
        {"<Object name='it' left='30' right='50%'/>", {30, 170}, {200, 170}},
        {"<Object mirrors='false'><Object name='it' left='30' width='100'/></Object>", {30, 100}, {30, 100}},
        // the width follows the content, starting at the edge to which it is anchored
        {"<Object name='it' left='30' add='HorizontalGroup ContentFitter' horizontal='Preferred' padding='20'/>",
         {30, 40},
         {330, 40}},
        {"<Object add='HorizontalGroup' controlWidth='false'><Object width='50'/><Object name='it' "
         "width='100'/></Object>",
         {50, 100},
         {250, 100}},
    };
    for (const auto& one : cases) {
        const std::string xml = std::string("<Object>") + one.element + "</Object>";
        EXPECT_EQ(PlaceOf(LoadObject(xml)), one.fromLeft) << one.element;
        Fonts::SetLanguage("ar");
        EXPECT_EQ(PlaceOf(LoadObject(xml)), one.fromRight) << one.element;
        Fonts::SetLanguage("en");
    }
}

TEST_F(SceneFilesTest, TemplatesKeepWhatTheirParametersAskFor) {
    WriteFile(folder / "templates/signs.xml", R"(<templates><template name="Post" text="" size="">
        <Object><Sign if="text" name="sign" text="{text}" size="{size}"/><Object unless="text" name="bare"/></Object>
        </template></templates>)");
    SceneFiles::SetFolder(folder);  // reads the templates again
    SceneObject& page = LoadObject("<Object><Post text='north'/><Post/></Object>");
    EXPECT_EQ(page.Child(0).FindBelow("sign")->Get<Sign>()->said, "north");
    EXPECT_EQ(page.Child(0).ChildCount(), 1u);
    EXPECT_TRUE(page.Child(1).FindBelow("bare"));
    EXPECT_EQ(page.Child(1).ChildCount(), 1u);
}

TEST_F(SceneFilesTest, AttributesOfATemplateCanBeOverridden) {
    WriteFile(folder / "templates/signs.xml",
              R"(<templates><template name="Post"><Object name="post" active="false"/></template></templates>)");
    SceneFiles::SetFolder(folder);
    SceneObject& page = LoadObject("<Object><Post/><Post name='mine' active='true'/></Object>");
    EXPECT_EQ(page.Child(0).Name(), "post");
    EXPECT_FALSE(page.Child(0).IsActiveSelf());
    EXPECT_EQ(page.Child(1).Name(), "mine");
    EXPECT_TRUE(page.Child(1).IsActiveSelf());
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
        {"<Page>\n<Nest/></Page>", "the template Nest holds itself"},
    };
    for (const auto& [xml, message] : cases)
        EXPECT_THAT([&] { Load(xml); }, ThrowsMessage<Error>(HasSubstr(message))) << xml;
    EXPECT_EQ(SceneFiles::CheckAll().size(), 1u);
}

}  // namespace
}  // namespace Corvane
