#include <gmock/gmock.h>
#include <unistd.h>

#include <cmath>

#include "base/Error.h"
#include "base/Files.h"
#include "content/SoundRecipes.h"
#include "content/Sounds.h"

namespace Corvane {
namespace {

const Instrument bell{{{1, 1, 2}}};

float LargestStep(const std::vector<float>& side, std::size_t from, std::size_t to) {
    float largest = 0;
    for (std::size_t i = from; i < to; i++)
        largest = std::max(largest, std::abs(side[(i + 1) % side.size()] - side[i % side.size()]));
    return largest;
}

TEST(SoundsOfRecipes, ALoopHasNoSeam) {
    const Sound loop = Play({{&bell, 0.7, 0, 1, 0}}, 0.3, 1);
    ASSERT_EQ(loop.left.size(), static_cast<std::size_t>(soundRate));
    const std::size_t end = loop.left.size();
    EXPECT_GT(LargestStep(loop.left, 0, 100), 0.001f);  // the end of the note continues at the beginning of the loop
    EXPECT_LE(LargestStep(loop.left, end - 2, end + 1), LargestStep(loop.left, end - 400, end - 2) * 1.05f);
    EXPECT_EQ(MakeOgg(loop), MakeOgg(loop));
}

TEST(SoundsOfRecipes, AnEffectEndsInSilence) {
    const Sound effect = Play({{&bell, 0, 0, 1, 0}}, 0.3);
    EXPECT_LT(effect.left.size(), static_cast<std::size_t>(3 * soundRate));
    EXPECT_EQ(effect.left.back(), 0);
    EXPECT_LT(std::abs(effect.left.front()), 0.001f);
}

TEST(SoundsOfRecipes, NotesAreReadAsTheyAreWritten) {
    const std::filesystem::path folder = testing::TempDir() + "sounds-" + std::to_string(getpid());
    const auto write = [&](const char* file, const char* text) { WriteFile(folder / file, text); };
    write("instruments.xml", R"(<all><instrument name="bell" tones="1:1:1"/></all>)");
    write("effects.xml", R"(<all><effect name="tap"><play instrument="bell" notes="Bb3 . C4+E4"/></effect></all>)");
    write("music.xml", R"(<all><music name="slow" chords="Dm G"><play instrument="bell" step="2" notes="1 2 4"/></music>
        <music name="fast" like="slow" tempo="120" raise="1"/></all>)");
    const auto played = [&] {
        std::string text;
        for (const SoundRecipe& sound : ReadSoundRecipes(folder).sounds) {
            text += sound.name + ":";
            for (const Note& note : sound.notes)
                text += " " + std::to_string(std::lround(note.start)) + "/" + std::to_string(std::lround(note.pitch));
            text += "\n";
        }
        return text;
    };
    EXPECT_EQ(played(), "tap: 0/-2 2/0 2/4\nslow: 0/2 2/5 4/19 6/7\nfast: 0/3 1/6 2/20 3/8\n");
    write("effects.xml", R"(<all><effect name="tap"><play instrument="drum" notes="C4"/></effect></all>)");
    try {
        played();
        FAIL();
    } catch (const Error& error) {
        EXPECT_THAT(error.what(), testing::EndsWith("effects.xml: tap: no instrument drum"));
    }
    std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace Corvane
