/*
 * Connects libsndfile to bytes that need not be a file on disk, by giving it callbacks that work
 * on a place: a position together with the bytes it refers to. SoundFile opens its source through
 * the reading callbacks, checks what the header claims and then decodes any range of frames to
 * floats. WriteFlac goes the other way and lets the library write into a growing vector. A
 * SoundFile has one decoding position that Read moves, so one object must not be read from two
 * threads at once.
 */
#include "host/sound/banks/SoundFile.h"

#include "host/base/Errors.h"

#include <sndfile.h>

#include <algorithm>
#include <cstdio>

namespace Host {
namespace {

struct Closer {
    void operator()(SNDFILE* file) const { sf_close(file); }
};
using Handle = std::unique_ptr<SNDFILE, Closer>;

/// The library's view of a file: a place in some bytes.
struct ReadingPlace {
    std::shared_ptr<const SoundBytes> bytes;
    sf_count_t at = 0;
};

struct WritingPlace {
    std::vector<std::byte> bytes;
    sf_count_t at = 0;
};

// Gives the new position for a seek in the manner of fseek: in 100 bytes, -4 from the end gives
// 96. A position before the start becomes 0, but one beyond the end is kept.
sf_count_t Move(sf_count_t at, sf_count_t size, sf_count_t offset, int whence) {
    const sf_count_t base = whence == SEEK_SET ? 0 : whence == SEEK_CUR ? at : size;
    return std::max<sf_count_t>(0, base + offset);
}

// The untyped pointer in each callback is the one handed to sf_open_virtual, so that call must
// pass a ReadingPlace with these callbacks.
SF_VIRTUAL_IO ReadingCalls() {
    SF_VIRTUAL_IO calls{};
    calls.get_filelen = [](void* place) -> sf_count_t { return static_cast<ReadingPlace*>(place)->bytes->Size(); };
    calls.seek = [](sf_count_t offset, int whence, void* data) {
        auto& place = *static_cast<ReadingPlace*>(data);
        return place.at = Move(place.at, place.bytes->Size(), offset, whence);
    };
    calls.read = [](void* target, sf_count_t count, void* data) {
        auto& place = *static_cast<ReadingPlace*>(data);
        const std::span bytes(static_cast<std::byte*>(target), static_cast<std::size_t>(count));
        const auto done = static_cast<sf_count_t>(place.bytes->Read(place.at, bytes));
        place.at += done;
        return done;
    };
    calls.write = [](const void*, sf_count_t, void*) -> sf_count_t { return 0; };
    calls.tell = [](void* place) { return static_cast<ReadingPlace*>(place)->at; };
    return calls;
}

SF_VIRTUAL_IO WritingCalls() {
    SF_VIRTUAL_IO calls{};
    calls.get_filelen = [](void* place) -> sf_count_t { return std::ssize(static_cast<WritingPlace*>(place)->bytes); };
    calls.seek = [](sf_count_t offset, int whence, void* data) {
        auto& place = *static_cast<WritingPlace*>(data);
        return place.at = Move(place.at, std::ssize(place.bytes), offset, whence);
    };
    calls.read = [](void*, sf_count_t, void*) -> sf_count_t { return 0; };
    calls.write = [](const void* source, sf_count_t count, void* data) {
        auto& place = *static_cast<WritingPlace*>(data);
        // Grows the vector only when the write passes its end. The encoder may seek back to
        // complete its header, and such a write must replace bytes without cutting off what
        // follows. After a seek beyond the end, the gap is filled with zeros.
        if (place.at + count > std::ssize(place.bytes)) {
            place.bytes.resize(static_cast<std::size_t>(place.at + count));
        }
        std::copy_n(static_cast<const std::byte*>(source), count, place.bytes.begin() + place.at);
        place.at += count;
        return count;
    };
    calls.tell = [](void* place) { return static_cast<WritingPlace*>(place)->at; };
    return calls;
}

/// Opus always holds 48,000 frames a second. The library would give fewer if the recording had fewer, and the mixer,
/// which has to fill them up, would add a hiss to every consonant. Other formats ignore this.
void UnpackAtFullRate(SNDFILE* file, SF_INFO& info) {
    int rate = 48000;
    // The handle may be null, since the constructor calls this before it checks whether opening
    // worked. A change of rate also changes the number of frames, so the info is fetched again;
    // otherwise Rate and Frames would describe the old state.
    if (file && sf_command(file, SFC_SET_ORIGINAL_SAMPLERATE, &rate, sizeof(rate)) == SF_TRUE) {
        sf_command(file, SFC_GET_CURRENT_SF_INFO, &info, sizeof(info));
    }
}

}  // namespace

// The library keeps the address of `place` for as long as the file is open, so this object must
// stay where it is on the heap. Members are destroyed in reverse order, which closes `handle`
// while the place and its bytes still exist.
struct SoundFile::Decoder {
    ReadingPlace place;
    SF_VIRTUAL_IO calls = ReadingCalls();
    SF_INFO info{};
    Handle handle;
    std::int64_t next = 0;  // the frame that the decoder gives next
};

SoundFile::SoundFile(std::shared_ptr<const SoundBytes> bytes) : m_decoder(std::make_unique<Decoder>()) {
    m_decoder->place.bytes = std::move(bytes);
    m_decoder->handle.reset(sf_open_virtual(&m_decoder->calls, SFM_READ, &m_decoder->info, &m_decoder->place));
    UnpackAtFullRate(m_decoder->handle.get(), m_decoder->info);
    // A damaged header may claim anything.
    constexpr int HighestRate = 1'000'000;
    constexpr std::int64_t LongestSeconds = 24 * 60 * 60;
    // The rate is checked before the length, whose limit depends on it: at 48,000 frames a second,
    // up to 4,147,200,000 frames pass. The highest rate allowed keeps that product far inside 64
    // bits.
    if (!m_decoder->handle || Rate() < 1 || Rate() > HighestRate || Frames() < 0 ||
        Frames() > LongestSeconds * Rate()) {
        throw FormatException("The bytes are no sound file.");
    }
}

SoundFile::~SoundFile() = default;

int SoundFile::Rate() const {
    return m_decoder->info.samplerate;
}

int SoundFile::Channels() const {
    return m_decoder->info.channels;
}

std::int64_t SoundFile::Frames() const {
    return m_decoder->info.frames;
}

std::string SoundFile::Title() const {
    const char* const title = sf_get_string(m_decoder->handle.get(), SF_STR_TITLE);
    return title ? title : "";
}

// Reads that follow each other skip the seek. With two channels and 1024 values, Read(0) fetches
// 512 frames and sets `next` to 512, so Read(512) goes on decoding directly.
bool SoundFile::Read(std::int64_t first, std::span<float> interleaved) {
    SNDFILE* const handle = m_decoder->handle.get();
    const std::int64_t wanted = std::ssize(interleaved) / Channels();
    std::int64_t done = 0;
    if (first == m_decoder->next || sf_seek(handle, first, SEEK_SET) == first) {
        done = std::max<std::int64_t>(0, sf_readf_float(handle, interleaved.data(), wanted));
    }
    // After a short read or a failed seek the decoder's position is not relied on; -1 makes the
    // next read seek again.
    m_decoder->next = done == wanted ? first + done : -1;
    // If only 200 of 512 stereo frames came, the values from index 400 on are set to silence.
    std::fill(interleaved.begin() + done * Channels(), interleaved.end(), 0.0f);
    return done == wanted;
}

SoundSamples SoundFile::ReadAll() {
    constexpr std::int64_t Piece = 65536;  // memory grows with what is really there
    SoundSamples samples{Rate(), Channels(), {}};
    for (std::int64_t first = 0; first < Frames(); first += Piece) {
        const std::int64_t count = std::min(Piece, Frames() - first);
        const auto before = samples.values.size();
        samples.values.resize(before + static_cast<std::size_t>(count * Channels()));
        // The span is made after the resize, which may have moved the values. 100,000 frames are
        // read as 65,536 and then 34,464.
        if (!Read(first, std::span(samples.values).subspan(before))) {
            throw FormatException("The sound file is damaged.");
        }
    }
    return samples;
}

std::vector<std::byte> WriteFlac(const SoundSamples& samples) {
    WritingPlace place;
    SF_VIRTUAL_IO calls = WritingCalls();
    SF_INFO info{};
    info.samplerate = samples.rate;
    info.channels = samples.channels;
    info.format = SF_FORMAT_FLAC | SF_FORMAT_PCM_16;
    // Declared after `place`, so that the handle is closed first even when an exception leaves the
    // function, since closing may still write.
    Handle handle(sf_open_virtual(&calls, SFM_WRITE, &info, &place));
    if (handle) {
        // Values beyond full scale are held at the 16-bit limits; without this they could wrap
        // round and become loud clicks.
        sf_command(handle.get(), SFC_SET_CLIPPING, nullptr, SF_TRUE);
    }
    if (!handle || sf_writef_float(handle.get(), samples.values.data(), samples.Frames()) != samples.Frames()) {
        throw FormatException("The samples cannot be packed.");
    }
    handle.reset();  // the file is complete only now
    return std::move(place.bytes);
}

}  // namespace Host
