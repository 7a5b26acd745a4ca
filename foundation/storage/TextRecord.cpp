#include "foundation/storage/TextRecord.h"

#include <cstdint>
#include <map>

namespace foundation {
namespace {

/// Each part of a file begins with a byte that says what it is.
enum Part : std::uint8_t {
    kHeader = 0,
    kRecord = 3,
    kRecordWithTypes = 5,
    kText = 6,
    kReference = 9,
    kNull = 10,
    kEnd = 11,
    kLibrary = 12,
};
constexpr std::uint8_t kTextMember = 1;

constexpr std::int32_t kRecordId = 1, kLibraryId = 2, kTextId = 3;
constexpr std::string_view kLibraryName = "Quillmont, Version=0.0.0.0, Culture=neutral, PublicKeyToken=null";

class Writer final {
public:
    Writer& Byte(std::uint8_t value) {
        bytes_ += char(value);
        return *this;
    }
    Writer& Number(std::int32_t value) {
        for (int shift = 0; shift < 32; shift += 8) Byte(std::uint8_t(std::uint32_t(value) >> shift));
        return *this;
    }
    /// After its length, of which each byte holds seven bits, the lowest first.
    Writer& Text(std::string_view text) {
        std::size_t length = text.size();
        for (; length >= 0x80; length >>= 7) Byte(std::uint8_t(length | 0x80));
        Byte(std::uint8_t(length));
        bytes_ += text;
        return *this;
    }
    std::string Take() { return std::move(bytes_); }

private:
    std::string bytes_;
};

struct Damaged {};

class Reader final {
public:
    Reader(const TextRecord& record, std::string_view bytes) : record_(record), rest_(bytes) {}

    std::string Read() {
        Expect(Byte() == kHeader);
        const std::int32_t root = Number();
        Number();  // of no meaning here
        Expect(Number() == 1 && Number() == 0);
        for (std::uint8_t part = Byte(); part != kEnd; part = Byte()) ReadPart(part);
        Expect(recordId_ == root);
        if (!textId_) return "";
        const auto text = texts_.find(*textId_);
        Expect(text != texts_.end());
        return std::string(text->second);
    }

private:
    static void Expect(bool isRight) {
        if (!isRight) throw Damaged();
    }
    std::string_view Bytes(std::size_t count) {
        Expect(count <= rest_.size());
        const std::string_view bytes = rest_.substr(0, count);
        rest_.remove_prefix(count);
        return bytes;
    }
    std::uint8_t Byte() { return std::uint8_t(Bytes(1)[0]); }
    std::int32_t Number() {
        std::uint32_t value = 0;
        for (int shift = 0; shift < 32; shift += 8) value |= std::uint32_t(Byte()) << shift;
        return std::int32_t(value);
    }
    std::string_view Text() {
        std::uint64_t length = 0;
        for (int shift = 0;; shift += 7) {
            Expect(shift < 35);
            const std::uint8_t byte = Byte();
            length |= std::uint64_t(byte & 0x7F) << shift;
            if (byte < 0x80) return Bytes(length);
        }
    }

    void ReadPart(std::uint8_t part) {
        switch (part) {
            case kLibrary:
                return ReadLibrary();
            case kText:
                ReadText();
                return;
            case kRecord:
            case kRecordWithTypes:
                return ReadRecord(part == kRecordWithTypes);
            default:
                throw Damaged();
        }
    }
    void ReadLibrary() {
        Number();
        Text();
    }
    std::int32_t ReadText() {
        const std::int32_t id = Number();
        Expect(texts_.emplace(id, Text()).second);
        return id;
    }
    void ReadRecord(bool hasTypes) {
        Expect(!recordId_);
        recordId_ = Number();
        Expect(Text() == record_.className && Number() == 1 && Text() == record_.memberName);
        if (hasTypes) Expect(Byte() == kTextMember);
        Number();  // its library
        ReadMember();
    }
    /// The text itself, or the id under which it stands elsewhere.
    void ReadMember() {
        std::uint8_t part = Byte();
        for (; part == kLibrary; part = Byte()) ReadLibrary();
        if (part == kText)
            textId_ = ReadText();
        else if (part == kReference)
            textId_ = Number();
        else
            Expect(part == kNull);
    }

    const TextRecord& record_;
    std::string_view rest_;
    std::map<std::int32_t, std::string_view> texts_;
    std::optional<std::int32_t> recordId_, textId_;
};

}  // namespace

std::string TextRecord::Write(std::string_view text) const {
    return Writer()
        .Byte(kHeader)
        .Number(kRecordId)
        .Number(-1)
        .Number(1)  // the version of the format: 1.0
        .Number(0)
        .Byte(kLibrary)
        .Number(kLibraryId)
        .Text(kLibraryName)
        .Byte(kRecordWithTypes)
        .Number(kRecordId)
        .Text(className)
        .Number(1)  // member
        .Text(memberName)
        .Byte(kTextMember)
        .Number(kLibraryId)
        .Byte(kText)
        .Number(kTextId)
        .Text(text)
        .Byte(kEnd)
        .Take();
}

std::optional<std::string> TextRecord::Read(std::string_view bytes) const {
    try {
        return Reader(*this, bytes).Read();
    } catch (const Damaged&) {
        return std::nullopt;
    }
}

}  // namespace foundation
