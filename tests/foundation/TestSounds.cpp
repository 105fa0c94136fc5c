/*
 * Plays generated silent clips through the sound and music managers and moves time on frame by
 * frame, so fades, pauses and cooldowns are checked without waiting for them. `Sounds` prepares
 * one clip of 0.1 seconds and an object on which tests put their players; `Music` adds a music
 * manager and two pieces with volumes of their own. Most checks look at the sources below that
 * object: how many there are, which play and how loud. Mute settings are kept in the preferences
 * and would reach later tests unless their keys are deleted.
 */
#include <gmock/gmock.h>

#include <cmath>
#include <map>

#include "Corvane.Runtime/foundation/sound/MusicManager.h"
#include "Corvane.Runtime/foundation/sound/SoundManager.h"
#include "Engine/Engine.h"
#include "Engine/Preferences.h"
#include "Engine/Scenes.h"
#include "base/Files.h"

namespace Corvane {
namespace {

// A .wav file with a tenth of a second of silence.
std::string Silence() {
    // Writes the lowest byte first, as the format wants: 8000 in four bytes is 40 1F 00 00 in hex.
    const auto number = [](std::uint32_t value, int bytes) {
        std::string text;
        for (int i = 0; i < bytes; i++) text += static_cast<char>(value >> (8 * i));
        return text;
    };
    // 800 samples of two bytes, at 8000 samples a second, last 0.1 seconds.
    const std::string data(1600, '\0');
    const std::string format =
        number(1, 2) + number(1, 2) + number(8000, 4) + number(16000, 4) + number(2, 2) + number(16, 2);
    // The 36 counts "WAVE" (4), the format chunk with its header (24) and the header of the data
    // (8).
    return "RIFF" + number(36 + 1600, 4) + "WAVEfmt " + number(16, 4) + format + "data" + number(1600, 4) + data;
}

class Sounds : public testing::Test {
protected:
    Sounds() {
        SoundClip::Folder() = "test-sounds";
        WriteFile("test-sounds/hum.wav", Silence());
        hum = SoundClip::Find("hum");
        while (!hum->IsReady()) {
        }
    }
    ~Sounds() override {
        Preferences::DeleteKey("sfx_sound");
        Engine::Reset();
    }

    static SoundEventPtr Event(std::vector<SoundCue> cues) {
        return std::make_shared<SoundEvent>(SoundEvent{"event", std::move(cues)});
    }
    static SoundCue Cue(bool loop, float cooldown = 0) {
        SoundCue cue;
        cue.soundClips = {"hum"};
        cue.loop = loop;
        cue.cooldownMin = cue.cooldownMax = cooldown;
        return cue;
    }
    int Playing() const {
        int count = 0;
        for (const auto* source : object.GetAllInChildren<SoundSource>()) count += source->IsPlaying();
        return count;
    }
    // Whole frames are run, so time is rounded up: 0.05 seconds become three frames, or 0.06.
    static void Pass(float seconds) {
        for (float time = 0; time < seconds; time += 0.02f) Engine::Frame(0.02f);
    }

    SoundClipPtr hum;
    SceneObject& object = Scenes::Persistent().AddObject("sounds");
};

TEST_F(Sounds, PlayAsLongAsTheyLast) {
    EXPECT_FLOAT_EQ(hum->Seconds(), 0.1f);
    auto& source = object.Add<SoundSource>();
    source.clip = hum;
    // The delay of 0.1 uses up most of the 0.14 seconds, so only about 0.04 of the clip are played
    // before the pause and some 0.06 remain for after it.
    source.Play(0.1f);
    Pass(0.14f);
    source.Pause();
    EXPECT_FALSE(source.IsPlaying());
    Pass(1);
    source.Unpause();
    EXPECT_TRUE(source.IsPlaying());
    Pass(0.1f);
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(Sounds, WhatLoopsStopsWithItsHolder) {
    auto& player = object.Add<AudioPlayer>();
    const SoundEventPtr event = Event({Cue(true), Cue(false)});
    SoundEventSources first = player.PlaySound(event), second = player.PlaySound(event);
    EXPECT_EQ(Playing(), 4);
    first.Dispose();
    EXPECT_EQ(Playing(), 2);
    // Stops the looping cue at once but lets the short one reach its end, hence one source still
    // plays until then.
    second.LetPlayOut();
    EXPECT_EQ(Playing(), 1);
    Pass(0.2f);
    EXPECT_EQ(Playing(), 0);
    const SoundEventSources third = player.PlaySound(event);
    EXPECT_EQ(object.GetAllInChildren<SoundSource>().size(), 4u);  // the sources are reused
}

TEST_F(Sounds, ShortOnesShareATrackAndCoolDown) {
    auto& manager = object.Add<SoundManager>();
    const SoundEventPtr event = Event({Cue(false, 2)});
    EXPECT_FALSE(manager.PlayEvent(event));
    EXPECT_EQ(object.GetAllInChildren<SoundSource>().size(), 1u);
    EXPECT_EQ(event->cues[0].RequestClip(), nullptr);
    Pass(2.1f);
    EXPECT_NE(event->cues[0].RequestClip(), nullptr);

    SceneObject& chest = Scenes::Persistent().AddObject("chest");
    const SoundEventSources glow = chest.Add<AudioPlayer>().PlaySound(Event({Cue(true)}));
    // The chest isn't below the manager's object, yet its sound is muted as well.
    manager.Mute();
    EXPECT_TRUE(chest.Get<SoundSource>()->muted);
    EXPECT_TRUE(manager.GetTrack("Interface").IsMuted());
    EXPECT_TRUE(manager.GetTrack("").IsMuted());
    EXPECT_TRUE(Scenes::Persistent().AddObject("next start").Add<SoundManager>().IsMuted());
}

TEST_F(Sounds, AMixerGoesOverToASnapshot) {
    SoundMixer mixer;
    mixer.groups = {{"Master", 0.5f}, {"Match", 1}, {"Chest", 1}};
    mixer.snapshots = {{"quiet", {{"Match", 0}}}, {"chest", {{"Master", 0.05f}, {"Chest", 10}}}};
    EXPECT_FLOAT_EQ(mixer.Volume("Match"), 0.5f);
    mixer.TransitionTo(*mixer.FindSnapshot("quiet"), 1);
    Pass(0.5f);
    EXPECT_LT(mixer.Volume("Match"), 0.25f);
    Pass(1);
    EXPECT_EQ(mixer.Volume("Match"), 0);
    mixer.TransitionTo(*mixer.FindSnapshot("chest"), 1);
    Pass(0.5f);
    // Both fade by equal ratios: halfway Master is near 0.16 and Chest near 3.2, whose product
    // stays 0.5. Straight lines would give 0.275 * 5.5, about 1.5.
    EXPECT_NEAR(mixer.Volume("Chest"), 0.5f, 0.01f);  // what one group gains, the other loses, at every moment
}

TEST_F(Sounds, AGroupLeadsToTheMixerThatHasIt) {
    const auto quiet = [](const char* group) {
        auto mixer = std::make_shared<SoundMixer>();
        mixer->groups = {{"Master"}, {group}};
        mixer->snapshots = {{"quiet", {{group, 0}}}};
        return mixer;
    };
    auto& sounds = Scenes::Persistent().AddObject("sounds").Add<SoundManager>();
    auto& music = Scenes::Persistent().AddObject("music").Add<MusicManager>();
    sounds.sfxMaster = quiet("Match");
    music.musicMixer = quiet("Chest");
    // The music manager finds "Match" in the mixer of the sound manager; its own mixer has a
    // snapshot of the same name, which must stay unused.
    music.ApplySnapshotOnTrack("Match", "quiet", 0);
    music.ApplySnapshotOnTrack("Nobody", "quiet", 0);
    EXPECT_EQ(sounds.sfxMaster->Volume("Match"), 0);
    EXPECT_EQ(music.musicMixer->Volume("Chest"), 1);
}

class Music : public Sounds {
protected:
    // Gives each piece a file of its own, as `Heard` tells pieces apart by the clip's name.
    MusicObjectPtr Piece(const char* name, float volume, const char* track = "") {
        WriteFile(std::string("test-sounds/") + name + ".wav", Silence());
        auto piece = std::make_shared<MusicObject>();
        piece->clip = SoundClip::Find(name);
        while (!piece->clip->IsReady()) {
        }
        piece->volume = volume;
        piece->track = track;
        return piece;
    }
    // The names of all playing clips with their volumes in percent.
    std::map<std::string, int> Heard() const {
        std::map<std::string, int> heard;
        for (const auto* source : object.GetAllInChildren<SoundSource>())
            if (source->IsPlaying()) heard[source->clip->name] = static_cast<int>(std::lround(source->volume * 100));
        return heard;
    }

    MusicManager& manager = object.Add<MusicManager>();
    const MusicObjectPtr lobby = Piece("lobby", 0.8f), match = Piece("match", 0.5f);
};

using Volumes = std::map<std::string, int>;

TEST_F(Music, OnePieceFadesIntoTheOther) {
    manager.PlayMusicLoop(lobby, false);
    EXPECT_EQ(Heard(), (Volumes{{"lobby", 80}}));
    manager.PlayMusicLoop(match, true);
    Pass(0.25f);
    // Halfway through a fade of half a second each piece is at half its own volume; the tolerance
    // covers whole frames, which turn 0.25 seconds into 0.26.
    EXPECT_NEAR(Heard()["lobby"], 40, 4);
    EXPECT_NEAR(Heard()["match"], 25, 3);
    Pass(0.3f);
    EXPECT_EQ(Heard(), (Volumes{{"match", 50}}));
    EXPECT_EQ(object.GetAllInChildren<SoundSource>().size(), 1u);

    manager.PlayMusicLoop(lobby, true);
    manager.PlayMusicLoop(match, true);  // starts when the lobby's music has ended
    Pass(0.4f);
    EXPECT_GT(Heard()["lobby"], 50);
    Pass(0.7f);
    EXPECT_EQ(Heard(), (Volumes{{"match", 50}}));
    manager.PlayMusicLoop(lobby, true);
    manager.PlayMusicLoop(match, true);
    // Must drop the piece that is fading in as well as the one that waits.
    manager.StopMusic();
    Pass(1);
    EXPECT_FALSE(manager.IsPlaying());
}

TEST_F(Music, WhatIsQueuedFollowsAtTheEndOfALoop) {
    manager.PlayMusicLoop(lobby, false);
    manager.PlayMusicNext(match, false);
    manager.PlayMusicLoopNext(lobby, false);
    Pass(0.05f);
    EXPECT_EQ(Heard(), (Volumes{{"lobby", 80}}));
    manager.PauseMusic();
    // Pausing twice still needs only one resume.
    manager.PauseMusic();
    Pass(1);
    EXPECT_EQ(manager.MusicQueueLength(), 2u);
    manager.ResumeMusic();
    // About 0.06 seconds of lobby were played before the pause; 0.08 more go past the loop's end
    // at 0.1 but not past the end of match at 0.2.
    Pass(0.08f);
    EXPECT_EQ(Heard(), (Volumes{{"match", 50}}));
    Pass(1);
    EXPECT_EQ(Heard(), (Volumes{{"lobby", 80}}));

    manager.PauseMusic();
    // A piece started during a pause stays silent until the music is resumed.
    manager.PlayMusicLoop(match, false);
    Pass(0.1f);
    EXPECT_FALSE(manager.IsPlaying());
    manager.ResumeMusic();
    Pass(0.1f);
    EXPECT_EQ(Heard(), (Volumes{{"match", 50}}));
}

TEST_F(Music, ATrackFadesOutAndBackToTheVolumeOfItsMusic) {
    const MusicObjectPtr rain = Piece("rain", 0.3f, "Weather");
    manager.PlayMusicLoop(lobby, false);
    manager.PlayMusicLoop(rain, false);
    EXPECT_EQ(Heard(), (Volumes{{"lobby", 80}, {"rain", 30}}));
    manager.MuteTrack("Weather", true, true);
    Pass(0.6f);
    // Muted rain plays on at volume 0 and so stays in the map, unlike a stopped piece.
    EXPECT_EQ(Heard(), (Volumes{{"lobby", 80}, {"rain", 0}}));
    manager.MuteTrack("Weather", false, true);
    Pass(0.6f);
    EXPECT_EQ(Heard(), (Volumes{{"lobby", 80}, {"rain", 30}}));

    manager.StopTrack("Weather", true);
    Pass(0.25f);
    EXPECT_NEAR(Heard()["rain"], 15, 2);
    Pass(0.3f);
    EXPECT_EQ(Heard(), (Volumes{{"lobby", 80}}));
}

TEST_F(Music, IsOffWhenThePlayerWantsThat) {
    manager.PlayMusicLoop(lobby, false);
    manager.MuteMusic();
    manager.PlayMusicLoop(match, true);
    EXPECT_TRUE(manager.IsTrackMuted(""));
    EXPECT_TRUE(Scenes::Persistent().AddObject("next start").Add<MusicManager>().IsTrackMuted("Weather"));
    manager.UnmuteMusic();
    // This includes the source for match, which was started while the music was off.
    for (const auto* source : object.GetAllInChildren<SoundSource>()) EXPECT_FALSE(source->muted);
    // The fixture's destructor deletes only the key of the sounds.
    Preferences::DeleteKey("sfx_music");
}

}  // namespace
}  // namespace Corvane
