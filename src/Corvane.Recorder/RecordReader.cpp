/*
 * Unpacks a gzip replay on a worker thread and runs its records on the main thread when they are
 * due. ReadFile fills chunks of 64 KiB and Append queues them, blocking while 1 MiB or more is
 * held. TakeChunk drops the played bytes, wakes the worker and moves one chunk to the end of
 * sequence_, from which PlayNext reads. Play repeats PlayNext, fetches a chunk when a record is
 * cut off, and ends the playback on damage or when no more bytes can come.
 */
#include "Corvane.Recorder/RecordReader.h"

#include <zlib.h>

#include <array>
#include <fstream>
#include <memory>
#include <utility>

#include "Corvane.Recorder/RecordPriority.h"
#include "base/DebugLogger.h"

namespace Corvane {
namespace {

// The records of one frame belong together, so a frame is only begun when this many bytes are unpacked.
constexpr std::size_t FrameReserve = RecordReader::ChunkSize / 2;

}  // namespace

RecordReader::RecordReader(std::string path, const MethodMap& methods) : methods_(methods) {
    reader_ = std::thread([this, path = std::move(path)] {
        TakeRecordPriority();
        Guarded([&] { ReadFile(path); });
        // Reached after a failed read too, so that TakeChunk answers Never once the chunks are
        // used up, instead of Later for good.
        const std::lock_guard lock(mutex_);
        reading_ = false;
    });
}

void RecordReader::Dispose() {
    isDone_ = true;
    {
        // Under the lock, so that the change can't fall between Append's check and its wait: the
        // wake-up would be lost and join() would hang.
        const std::lock_guard lock(mutex_);
        reading_ = false;
    }
    taken_.notify_one();
    if (reader_.joinable()) reader_.join();
}

// --- the reader

void RecordReader::ReadFile(const std::string& path) {
    constexpr int gzipOnly = 16 + MAX_WBITS;
    std::ifstream file(path, std::ios::binary);
    z_stream stream{};
    if (!file || inflateInit2(&stream, gzipOnly) != Z_OK) throw Error("can't read " + path);
    const std::unique_ptr<z_stream, int (*)(z_stream*)> ending(&stream, inflateEnd);
    std::array<char, 16 << 10> packed;
    int status = Z_OK;
    while (status == Z_OK) {
        std::string chunk(ChunkSize, '\0');
        stream.next_out = reinterpret_cast<Bytef*>(chunk.data());
        stream.avail_out = ChunkSize;
        // In a truncated file the read yields 0 bytes, so inflate makes no progress and returns
        // Z_BUF_ERROR, which ends both loops. What was unpacked by then is still appended before
        // the error is thrown.
        while (status == Z_OK && stream.avail_out > 0) {
            if (stream.avail_in == 0) {
                stream.next_in = reinterpret_cast<Bytef*>(packed.data());
                stream.avail_in = static_cast<uInt>(file.read(packed.data(), packed.size()).gcount());
            }
            status = inflate(&stream, Z_NO_FLUSH);
        }
        chunk.resize(ChunkSize - stream.avail_out);
        if (!Append(std::move(chunk))) return;
    }
    if (status != Z_STREAM_END) throw Error("the replay " + path + " is damaged");
}

bool RecordReader::Append(std::string chunk) {
    std::unique_lock lock(mutex_);
    held_ += chunk.size();
    chunks_.push_back(std::move(chunk));
    taken_.wait(lock, [this] { return held_ < Ahead || !reading_; });
    return reading_;
}

// --- playback

RecordReader::Supply RecordReader::TakeChunk() {
    const std::lock_guard lock(mutex_);
    sequence_.erase(0, played_);
    held_ -= std::exchange(played_, 0);
    if (held_ < Ahead) taken_.notify_one();
    // Never: a single value fills the whole buffer, so its end can't arrive.
    if (chunks_.empty()) return reading_ && held_ < Ahead ? Supply::Later : Supply::Never;
    sequence_ += chunks_.front();
    chunks_.pop_front();
    return Supply::Taken;
}

bool RecordReader::IsRunningDry() {
    const std::lock_guard lock(mutex_);
    return reading_ && chunks_.empty() && held_ < Ahead;
}

std::size_t RecordReader::Held() {
    const std::lock_guard lock(mutex_);
    return held_;
}

bool RecordReader::Play(float deltaTime) {
    if (initialTime_) time_ += deltaTime;
    for (bool goesOn = true; goesOn && !isDone_;) {
        try {
            goesOn = PlayNext(deltaTime);
        } catch (const Unpacker::RanOut&) {
            // played_ moves only past whole records, so the same record is read again from its
            // start, with more bytes behind it.
            const Supply supply = TakeChunk();
            goesOn = supply == Supply::Taken;
            if (supply == Supply::Never) Dispose();
        } catch (const Unpacker::Damaged& damage) {
            LOG_WARNING(std::string("The replay ends here: ") + damage.what());
            Dispose();
        }
    }
    return !isDone_;
}

bool RecordReader::PlayNext(float deltaTime) {
    const double time = Unpacker(Unplayed()).Read<double>();
    if (time < std::max(lastTime_, 0.0) || (initialTime_ && time - lastTime_ > LongestSilence))
        throw Unpacker::Damaged("the next record is far off in time");
    // With a first record at 12.0, one at 12.5 runs once time_ has reached 0.5.
    if (initialTime_ && time - *initialTime_ > time_) return false;
    // Only a new time asks for the reserve, so a frame that has begun isn't held back here. Never
    // doesn't return, so the last records still run.
    if (time != lastTime_ && Unplayed().size() < FrameReserve && TakeChunk() == Supply::Later) return false;
    if (!initialTime_) {
        initialTime_ = time;
        time_ = deltaTime;
    }
    Unpacker record(Unplayed(), methods_.rules);
    lastTime_ = record.Read<double>();
    const auto index = record.Read<std::uint8_t>();
    if (index >= methods_.methods.size() || !methods_.methods[index])
        throw Unpacker::Damaged("a record of an unknown kind");
    const bool hasWorked = methods_.methods[index](record);
    // A record whose handler failed counts as played but ends this Play call; the rest follows in
    // the next one.
    played_ += record.Position();
    return hasWorked;
}

}  // namespace Corvane
