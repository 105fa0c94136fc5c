/*
 * Checks the small clan widgets and texts in the running lobby: country flags and names, the clan
 * badge and the wording of chat messages. Each test first reaches the lobby and stops there if
 * that fails. Pictures and translations arrive over several frames, so the tests wait with
 * FramesUntil for the first result and then check at once what must not need another frame.
 */
#include "Engine/Drawing/Image.h"
#include "Engine/Drawing/Pictures.h"
#include "Engine/SceneFile/SceneFiles.h"
#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Contract/ClanPayloads.h"
#include "Tovrenn.Contract/ClanRules.h"
#include "Tovrenn.Contract/Country.h"
#include "Tovrenn.Runtime/ui/CountryFlag.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "Tovrenn.Runtime/ui/clans/ClanMessageText.h"
#include "Tovrenn.Runtime/ui/clans/ClanSymbol.h"
#include "tests/runtime/Journey.h"

namespace Korrund {

TEST_F(Journey, EveryCountryHasANameAndAFlag) {
    ASSERT_TRUE(Reach("lobby"));
    std::shared_ptr<const AssetMap> flags;
    // Run starts the request, and the callback stores the map in the local variable, which the
    // next line waits for.
    ContentInstancier::GetAssetMap<AssetMap>("flags", [&](std::shared_ptr<const AssetMap> map) { flags = map; })->Run();
    ASSERT_TRUE(FramesUntil([&] { return flags != nullptr; }));
    // Walks the whole table, so a country added to it fails here until it has both a picture and a
    // translated name.
    for (const auto& [code, value] : CountryEntries) {
        const AssetMap::ItemConfig* flag = flags->GetItemConfig(code);
        EXPECT_TRUE(flag && Pictures::Has(flag->picture)) << code;
        // A result that still begins with "Country_" is taken as a missing translation.
        EXPECT_FALSE(Localisation::GetLocaleEnum(static_cast<Country>(value)).starts_with("Country_")) << code;
    }
    EXPECT_EQ(Localisation::GetLocaleEnum(Country::BO), "Bolivia");
    Localisation::ChangeLanguage(SystemLanguage::Arabic)->Run();
    // The new language takes effect after some frames, so the Arabic name is polled for and not
    // compared straight away.
    EXPECT_TRUE(FramesUntil([] { return Localisation::GetLocaleEnum(Country::EG) == "مصر"; }));
}

TEST_F(Journey, TheFlagOfARowThatIsUsedAgainChangesAtOnce) {
    ASSERT_TRUE(Reach("lobby"));
    SceneObject& row = Scenes::Persistent().AddObject("Row");
    const auto& image = row.Add<Image>();
    auto& flag = row.Add<CountryFlag>();
    flag.SetCountry("FR");
    ASSERT_TRUE(FramesUntil([&] { return image.GetSprite() != nullptr; }));
    EXPECT_EQ(image.GetSprite()->name, "flag/fr");
    flag.SetCountry("JP");
    // No frame runs between SetCountry and this check: a reused row must not show the former flag
    // even for one frame.
    EXPECT_EQ(image.GetSprite()->name, "flag/jp");
    // An empty code hides the image, so the row does not keep the flag of its former entry.
    flag.SetCountry("");
    EXPECT_FALSE(image.IsEnabled());
}

TEST_F(Journey, ABadgeShowsTheLastThatWasSet) {
    ASSERT_TRUE(Reach("lobby"));
    auto& badge = *SceneFiles::BuildTemplate("ClanBadge", Scenes::Persistent().AddObject("Badge")).Get<ClanSymbol>();
    badge.SetBadge("shield", "frog", {1, 2, 3});
    // Follows the first call without a frame between them, so both requests may be open together;
    // frame, colour and symbol must all come from this one.
    badge.SetBadge("round", "no such symbol", {4, 5, 6});
    ASSERT_TRUE(FramesUntil([&] { return badge.bg->GetSprite() != nullptr; }));
    EXPECT_EQ(badge.bg->GetSprite()->name, "clan-frame/round");
    // The frame colour is the last of the three numbers, here 6; its red part is enough to tell it
    // from the 3 of the first call.
    EXPECT_EQ(badge.bg->GetMaterial()->Get("_FrameColor")[0], UIConfiguration::GetColor(6).r);
    // An unknown symbol is hidden, so the frog of the first call must not remain either.
    EXPECT_FALSE(badge.symbol->IsEnabled());
}

TEST_F(Journey, AChatMessageIsReadAsItsKindRequires) {
    ASSERT_TRUE(Reach("lobby"));
    // A flagged author loses his name in system messages and his whole text in his own. The chest
    // message shows the gain, 70 - 20 = 50. In normal text a size tag goes but its content stays,
    // a color tag goes with its content, and a lone "<b>" or "<" is left as typed.
    const struct {
        const char *type, *text;
        bool isFlagged;
        const char* shown;
    } cases[] = {{"System", R"({"id": "member_kicked_clan"})", false, "Ada has sent Moss away."},
                 {"System", R"({"id": "member_promote_clan", "type": "Admin"})", true, "****** is now Deputy."},
                 {"System", R"({"id": "member_promote_clan", "type": "Master", "actor": "a"})", false,
                  "Ada has promoted Moss to Elder."},
                 {"System", R"({"id": "clan_supply_drop", "xp": 70, "oldxp": 20})", false,
                  "The clan chest has brought 50 experience."},
                 {"Normal", "<size=9>a b</size> <b>c <=d> 1<2 </", false, "a b <b>c <=d> 1<2 </"},
                 {"Normal", "<color=red>gone</color>!", false, "!"},
                 {"Member", "hello", true, "******"}};
    for (const auto& [type, text, isFlagged, shown] : cases) {
        ClanMessage message;
        message.type = type;
        message.text = text;
        message.author.emplace().name = "Moss";
        message.author->violent = isFlagged;
        // Parse has to come first, since systemMessage is looked at right after it. The actor's
        // name is then set on every system message, yet the promotion without an "actor" must
        // still not mention Ada.
        message.Parse();
        if (message.systemMessage) message.systemMessage->actorName = "Ada";
        EXPECT_EQ(FormatMessage(message), shown);
    }
}

}  // namespace Korrund
