#pragma once

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

#include "tests/clientdll/Phone.h"

// A phone in the lobby that follows matches. Its clock advances by `step` seconds each frame; a search takes 3 s.
struct MatchPhone : Phone {
    explicit MatchPhone(double secondsAFrame = 0.5, const std::string& playerName = "Mira",
                        const std::filesystem::path& sharedWorld = {})
        : Phone(sharedWorld), name(playerName), step(secondsAFrame) {
        FollowMatches();
        LogIn(name);
        Send("SetPlayerName", R"({"name":")" + name + "\"}");
        Command("seed 7");
        Command("search 3");
        Command("step " + std::to_string(step));
        Frame();
        told.clear();
    }
    // Starts the game again after End(), up to the login. The login may lead anywhere.
    void Restart() {
        told.clear();
        Start();
        Command("step " + std::to_string(step));
        NATIVE_CALL(*this, EnterLoginScreen);
        NATIVE_CALL(*this, UserIdLogin, name.c_str(), "{}");
    }
    void Fight() {
        NATIVE_CALL(*this, PlayMatch);
        EXPECT_EQ(Until("MatchState Combat"), "MatchState Combat");
    }
    DllCardData Card(std::uint8_t slot) {
        DllCardData card{};
        EXPECT_TRUE(NATIVE_CALL(*this, GetCardData, slot, &card));
        return card;
    }
    bool Play(std::uint8_t slot, float x, float y) { return NATIVE_CALL(*this, MatchPlayCard, slot, x, y); }
    bool Say(const char* text) { return NATIVE_CALL(*this, MatchChatMsg, text); }
    bool WasTold(const std::string& start) const {
        return std::ranges::any_of(told, [&](const std::string& line) { return line.starts_with(start); });
    }
    bool HasResult() const { return WasTold("proxy matchresult"); }
    long Ticks() const { return std::lround(tick.mainTime * 24); }
    DllMatchResultData Result() {
        DllMatchResultData result{};
        EXPECT_TRUE(NATIVE_CALL(*this, GetMatchResultData, &result));
        return result;
    }
    // Hash of the match's state on this phone.
    std::string Hash() {
        told.clear();
        Command("match hash");
        return Until("console");
    }
    // Ends the match: the hero of that team falls, or both.
    void Fell(int team) {
        for (int hero = 0; hero < 2; hero++) Command("match health " + std::to_string(team) + " hero 0");
    }
    void LeaveResult() {
        EXPECT_TRUE(NATIVE_CALL(*this, FinishMatchResult, 1u));
        EXPECT_EQ(Until("proxy lobby"), "proxy lobby");
    }

    const std::string name;
    const double step;
};
