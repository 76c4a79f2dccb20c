/*
 * Writes an ArchiveMark as JSON and reads it back through one table of keys and fields, so that
 * both directions use the same names.
 */
#include "userdata/ArchiveMark.h"

#include "userdata/SavedValues.h"

namespace {

constexpr std::tuple kMembers{
    Member{"Md5", &ArchiveMark::Md5},
    Member{"Credits", &ArchiveMark::Credits},
    Member{"GiftCount", &ArchiveMark::GiftCount},
    Member{"Mails", &ArchiveMark::Mails}};

} // namespace

void to_json(engine::Json& json, const ArchiveMark& mark) {
    WriteMembers(json, mark, kMembers);
}

void from_json(const engine::Json& json, ArchiveMark& mark) {
    ReadMembers(json, mark, kMembers);
}
