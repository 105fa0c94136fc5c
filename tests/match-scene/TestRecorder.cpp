/*
 * Checks the packed format of replay records and the life of a recording, from single integers to
 * the finished file and its playback. The fixture points the static RecorderManager at a folder of
 * its own and at a small method map, whose method number 3 appends a text to a global string. A
 * test then records such calls, or writes their bytes by hand, steps the replay and compares what
 * was heard. Disk work runs apart from the test, so WaitForDisk has to come before a finished
 * recording is read.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <thread>

#include "Corvane.Recorder/RecordReader.h"
#include "Engine/Engine.h"
#include "Tovrenn.Match/scene/MatchRecording.h"
#include "tests/ReplayFiles.h"

namespace Korrund {
namespace {

using std::filesystem::exists;

// Converts pairs of hexadecimal digits, and 'texts' unchanged.
std::string Bytes(std::string_view written) {
    // The i++ inside substr and the loop's own step together pass both digits of a pair. Spaces
    // may therefore stand between pairs but not within one, and a quotation needs its closing
    // mark. For example, a1'x' gives the two bytes a1 78.
    std::string bytes;
    for (std::size_t i = 0; i < written.size(); i++) {
        if (written[i] == '\'')
            while (written[++i] != '\'') bytes += written[i];
        else if (written[i] != ' ')
            bytes += static_cast<char>(std::stoi(std::string(written.substr(i++, 2)), nullptr, 16));
    }
    return bytes;
}

TEST(MessagePack, IntegersTakeTheirShortestForm) {
    // The numbers lie at the edges between two forms. Non-negative ones take the unsigned forms,
    // so 128 is cc80, while -129 no longer fits the 8 bits after d0 and becomes d1ff7f.
    const std::pair<std::int64_t, const char*> forms[] = {
        {127, "7f"}, {128, "cc80"}, {256, "cd0100"}, {65536, "ce00010000"}, {1ll << 32, "cf0000000100000000"},
        {-32, "e0"}, {-33, "d0df"}, {-128, "d080"},  {-129, "d1ff7f"},      {-32769, "d2ffff7fff"}};
    for (const auto& [number, form] : forms) {
        std::string packed;
        Pack(packed, number);
        EXPECT_EQ(packed, Bytes(form)) << number;
        EXPECT_EQ(Unpacker(packed).Read<std::int64_t>(), number);
    }
}

TEST(MessagePack, IsReadLenientlyButNeverWrongly) {
    const auto read = [](const char* written) {
        return Unpacker(Bytes(written), &ReplayRules()).Read<MatchEntityAttributes>();
    };
    // The array has only three elements: 5 in a needlessly long 64-bit form, 7, and an integer 2
    // for a float member. The members beyond the third, such as speed, keep their defaults.
    const MatchEntityAttributes few = read("93 d3 0000000000000005 cc07 02");
    EXPECT_EQ(std::tuple(few.maxhealth, few.health, few.cooldown, few.speed), std::tuple(5, 7, 2.0f, 0.0f));
    // Eleven elements for nine members: the eighth is nil, the ninth sets targetable, and the
    // surplus map and string must be skipped with all that is nested in them. Only then does the
    // next read find 2a, which is 42.
    const std::string more = Bytes("9b 00 00 00 00 00 00 00 c0 c3  82 01 c4 02 ffff 02 91 d4 0102  a1'x' 2a");
    Unpacker unpacker(more);
    EXPECT_TRUE(unpacker.Read<MatchEntityAttributes>().targetable);
    EXPECT_EQ(unpacker.Read<int>(), 42);

    // In turn: 2147483648 is too large for an int, a string and a nil stand in place of a number,
    // a float is NaN, a list holds a nil element, and an array claims 4294967295 elements.
    for (const char* wrong : {"91 ce80000000", "91 a1'x'", "91 c0", "93 00 00 ca7fc00000", "98 00000000000000 91 c0",
                              "98 00000000000000 ddffffffff"})
        EXPECT_THROW(read(wrong), Unpacker::Damaged) << wrong;
    // These are valid as far as they go but end too early, which is reported by another exception
    // than damage. The last one announces a string of 4294967295 bytes with none following.
    for (const char* cut : {"", "92 00", "91 cd00", "98 00000000000000 91 91 dbffffffff"})
        EXPECT_THROW(read(cut), Unpacker::RanOut) << cut;
}

std::string heard;
// A plain function with a global result, because the method map takes its handler as a template
// argument and leaves no place for an object. The text "!" lets a replay meet a handler that
// throws.
void Hear(const std::string& text) {
    if (text == "!") throw Error("a handler fails");
    heard += text;
}
using Texts = RecordedMethods<ReplayRules, RecordFunctionIndex<3, Hear>>;

class Recordings : public testing::Test {
protected:
    // The path and the map are static state of RecorderManager, so they are set anew for each
    // test, and the text heard by an earlier test is dropped.
    Recordings() {
        std::filesystem::create_directories(folder);
        RecorderManager::SetReplayPath(file);
        RecorderManager::SetMethodMap(&Texts::Map());
        heard.clear();
    }
    ~Recordings() override {
        MatchManager::Reset();
        Engine::Reset();
        std::filesystem::remove_all(folder);
    }
    // Leaves the recording running, so that the caller chooses whether to end or cancel it.
    static void RecordMuch() {
        RecorderManager::Start();
        for (int i = 0; i < 3000; i++) Texts::Record<Hear>(std::string(1000, 'a'));
    }
    // Waiting first makes the outcome depend on the seconds alone and not on how far the reading
    // has come.
    static bool Step(float seconds) {
        RecorderManager::WaitForDisk();
        return RecorderManager::Play(seconds);
    }
    // Plays at most 1000 steps of 0.1 seconds, about 100 seconds of replay time, and stops early
    // once Play returns false. A result of true means that the replay had still not ended by then.
    bool PlaysOn(const std::string& records) {
        ReplayFiles::Write(file, records);
        EXPECT_TRUE(RecorderManager::Load(file));
        for (int step = 0; step < 1000 && Step(0.1f);) step++;
        return RecorderManager::IsReplaying();
    }

    // The process id keeps test programs running at the same time out of each other's folders. The
    // second path is built from the first, so their order matters.
    const std::string folder = testing::TempDir() + "recordings-" + std::to_string(getpid()),
                      file = folder + "/replay.gz";
};

// One record of each kind, in the exact file format. The records refer to an unknown entity, so no game data is needed.
TEST_F(Recordings, AFileWrittenByHandIsWrittenAgainByteForByte) {
    // f is 1.5 in 32 bits and d is 2.5 in 64 bits, so a member written in the wrong width changes
    // the bytes.
    const std::string f = " ca3fc00000 ", d = " cb4004000000000000 ",
                      skill = "9a a1's' 01 02 03 04" + d + d + f + f + "05";
    const std::string member = "94 0a" + f + "94 01020304 c3", hit = "94 a1'h' 09" + d + "00";
    const std::string attributes = "99 64 32" + f + f + f + f + f + "91 96 a1'b'" + d + d + d + d + "07 c3";
    const std::string cards = "99 930102 03 93000000 93000000 93000000 93000000 93000000 93000000 93000000 93000000";
    const std::string records[] = {
        "00 01 97 cf0000000100000000 a7'Ranking' cd0100 cc80 c2 00 a0",
        "0a 01 dc0015 a4'Mira' 0a 00 01 00 00 c3 c2 cd03e8 a2'01' a2'IT' a3'Fen' a1'f' a1's' a1'c' c2 99 "
        "010203040506070809 "
        "02 03 00 00",
        "20 05 94 a3'Ida' 0b c2 c3",
        "21 05",
        "07 aa'MatchState' a6'Combat'",
        "08 95 9d a1'c' 01 03 02 01" + d + f + f + "01 02 92 0001 01 03 c0 c0 c0 c0",
        "09 98" + f + d + d + f + "01 92" + member + member + "01 92" + member + member,
        "02 ff" + f + f,
        "03 02",
        "04 63",
        "05 63",
        "06" + f + f,
        "0d 14 98 a1'd' 0a 02" + f + d + "a1'b' a0 91 94" + f + f + d + d + f + f,
        "0e 14",
        "0f 10 dc0010 a1'e' 09 0a 05" + f + f + f + d + d + d + f + "01 02 91 01 c3 00" + attributes + "94 01 02" + f +
            f + f + f + f + f,
        "10 63 ce80000001",
        "11 63",
        "12 63" + d,
        "13 63 62 01" + d,
        "14 63 62 00" + skill,
        "15 63 00 94 a1's' 01" + d + "c3",
        "16 63 00" + hit,
        "17 63 62 00" + skill,
        "18" + f + f + f + hit,
        "19 63" + attributes + "c0",
        "1a 01 a6'#smile'",
        "22 a4'kgE='",
        "0b 01",
        "1b 9d 91 dc0015 a4'Mira' 00 03 c3 c2 e2 00 01 02 03 a0 a0 a3'Fen' c2 a0 a0 a0 00 01 02" + cards +
            "91 93 a1'g' 01 0c ccff" + d + "c3 07 a7'Ranking' c2 01 02 00 a0 c3",
        "1f 01"};
    std::string whole;
    for (const std::string& record : records) whole += Bytes("ca40200000" + record);

    // The prefix ca40200000 is the float 2.5. The clock must show the same time, since the records
    // are stamped again when they are written anew.
    Engine::Frame(2.5f);
    MatchManager::SetIsReplaying(true);
    Unpacker unpacker(whole, &ReplayRules());
    // Each method takes its arguments from the shared unpacker and so leaves it at the time of the
    // next record. Running the method also records the call again, which produces the file
    // compared below.
    while (unpacker.Position() < whole.size()) {
        unpacker.Read<float>();
        const auto index = unpacker.Read<std::uint8_t>();
        ASSERT_TRUE(MatchRecording::Map().methods.at(index)(unpacker)) << int{index};
    }
    RecorderManager::WaitForDisk();
    EXPECT_EQ(ReplayFiles::Unpacked(file), whole);

    // Drops the result left by the first pass, so that the values checked below can only come from
    // the replay.
    MatchManager::SetMatchResult({});
    RecorderManager::SetMethodMap(&MatchRecording::Map());
    EXPECT_FALSE(PlaysOn(whole));
    // In the 1b record, e2 is -30 and the first card is 93 01 02 03, whose last number is the
    // count.
    const MatchResultData::Player& player = MatchManager::MatchResult().value().players.at(0);
    EXPECT_EQ(std::tuple(player.medals, player.clanName, player.cards[0].count), std::tuple(-30, "Fen", 3u));
}

TEST_F(Recordings, OneThatHasEndedKeepsItsPathAndReplacesAnOlderFile) {
    WriteFile(folder + "/1.gz", "old");
    RecordMuch();
    // The path is changed while the recording runs, and the one set when it ends counts. The
    // change after End must no longer move the file.
    RecorderManager::SetCurrentRecordingPath(folder + "/1.gz");
    RecorderManager::End();
    RecorderManager::SetCurrentRecordingPath(folder + "/2.gz");
    Texts::Record<Hear>("late");
    RecorderManager::WaitForDisk();
    // A record takes 5 bytes for the time, 1 for the method, 3 for the string's header and 1000
    // for the text. The exact size also shows that "late" was not added.
    EXPECT_EQ(ReplayFiles::Unpacked(folder + "/1.gz").size(), 3000u * 1009);
    EXPECT_FALSE(exists(folder + "/2.gz") || exists(file + ".tmp"));
}

TEST_F(Recordings, ACancelledOneLeavesNothingAndSpoilsNoOther) {
    RecordMuch();
    RecorderManager::CancelRecording();
    EXPECT_THROW(RecorderManager::GetBuffer(3), Error);
    RecorderManager::Start();
    Texts::Record<Hear>("b");
    RecorderManager::End();
    RecorderManager::WaitForDisk();
    // Only the second recording's single record is there, with nothing of the 3000 cancelled ones.
    EXPECT_EQ(ReplayFiles::Unpacked(file), Bytes("ca00000000 03 a1'b'"));
    RecorderManager::CancelRecording();  // in the same frame in which the recording ended
    EXPECT_FALSE(exists(file));
}

TEST_F(Recordings, CancellingWithoutARecordingKeepsThePreviousFile) {
    RecordMuch();
    RecorderManager::End();
    RecorderManager::WaitForDisk();
    // With replays disabled Start begins nothing, so the cancellation that follows must not reach
    // back to the file finished before.
    RecorderManager::SetReplayEnabled(false);
    RecorderManager::Start();
    RecorderManager::CancelRecording();
    EXPECT_TRUE(exists(file));
}

TEST_F(Recordings, AFullDiskCostsTheFile) {
    // Every write to /dev/full fails for lack of space. The link stands where the recorder keeps
    // its unfinished file, and it must be gone afterwards too.
    std::filesystem::create_symlink("/dev/full", file + ".tmp");
    RecordMuch();
    RecorderManager::End();
    RecorderManager::WaitForDisk();
    EXPECT_FALSE(RecorderManager::IsRecording());
    EXPECT_TRUE(std::filesystem::is_empty(folder));
}

TEST_F(Recordings, RunByTheirTimesAndGoOnAfterAHandlerHasFailed) {
    ReplayFiles::Write(file, Bytes("64 03 a1'a'  64 03 a1'b'  65 03 a1'!'  65 03 a1'c'  67 03 a1'd'"));
    ASSERT_TRUE(RecorderManager::Load(""));
    // The times are 100, 100, 101, 101 and 103, and the replay starts at the first of them. The
    // step of 0.2 reaches 101.1, where "!" throws and ends the step. The failed record is used up,
    // so a step of 0 seconds goes on with "c".
    for (const auto& [seconds, expected] :
         {std::pair(0.0f, "ab"), {0.9f, "ab"}, {0.2f, "ab"}, {0.0f, "abc"}, {2.0f, "abcd"}}) {
        Step(seconds);
        EXPECT_EQ(heard, expected);
    }
}

TEST_F(Recordings, EndAtAnInvalidRecord) {
    // The length 00200000 is 2097152, exactly the bytes that follow, so this record is complete
    // and is refused for its size alone.
    const std::string huge = Bytes("01 03 db00200000") + std::string(2 << 20, 'x');
    // The others are two unknown methods, a number in place of a text, a time far ahead and a time
    // before the preceding record's.
    for (const std::string& damage :
         {Bytes("01 04"), Bytes("01 7f"), Bytes("01 03 05"), Bytes("ce7fffffff 03 a0"), Bytes("00 03 a0"), huge}) {
        heard.clear();
        EXPECT_FALSE(PlaysOn(Bytes("01 03 a1'a'") + damage + Bytes("02 03 a1'b'")));
        EXPECT_EQ(heard, "a");
    }
}

TEST_F(Recordings, AreReadOnlyALittleAhead) {
    RecordMuch();
    RecorderManager::End();
    RecorderManager::WaitForDisk();
    // The first round destroys the reader while much is still unread, and plays nothing. The
    // 3,000,000 characters therefore come from the second round alone.
    for (const bool playsAll : {false, true}) {
        RecordReader reader(file, Texts::Map());
        while (reader.Held() < RecordReader::Ahead) std::this_thread::yield();
        do EXPECT_LE(reader.Held(), RecordReader::Ahead + RecordReader::ChunkSize);
        while (playsAll && reader.Play(0));
    }
    EXPECT_EQ(heard.size(), 3'000'000u);
}

}  // namespace
}  // namespace Korrund
