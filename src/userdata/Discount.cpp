/*
 * Turns a discount into JSON and back, with its enums as names, so their order can change without
 * altering what was saved. Reading needs every key but the icon's; a missing one throws, and the
 * members before it have already been overwritten by then.
 */
#include "userdata/Discount.h"

#include "userdata/SavedValues.h"
#include "utility/TypeUtility.h"

void to_json(engine::Json& json, const Discount& discount) {
    json = {
        {"Id", discount.Id},
        {"DiscountType", engine::NameOf(discount.DiscountType)},
        {"DiscountStatus", engine::NameOf(discount.DiscountStatus)},
        {"EffectiveTime", discount.EffectiveTime},
        {"EndTime", discount.EndTime},
        {"Factor", ShortNumber(discount.Factor)},
        {"GiftInfo", discount.GiftInfo},
        {"DiscountIconName", discount.DiscountIcon},
        {"BundleName", discount.BundleName},
        {"AssetsName", discount.AssetsName}};
}

void from_json(const engine::Json& json, Discount& discount) {
    json.at("Id").get_to(discount.Id);
    discount.DiscountType =
        TypeUtility::GetEnumFromString<DiscountType>(json.at("DiscountType").get<std::string>());
    discount.DiscountStatus =
        TypeUtility::GetEnumFromString<DiscountStatus>(json.at("DiscountStatus").get<std::string>());
    // A time of -1 throws here, where a plain get would turn it into a huge unsigned one.
    discount.EffectiveTime = ReadChecked<std::uint64_t>(json.at("EffectiveTime"));
    discount.EndTime = ReadChecked<std::uint64_t>(json.at("EndTime"));
    json.at("Factor").get_to(discount.Factor);
    json.at("GiftInfo").get_to(discount.GiftInfo);
    // Without the key the icon is empty; a value that isn't text still throws.
    discount.DiscountIcon = json.value("DiscountIconName", "");
    json.at("BundleName").get_to(discount.BundleName);
    json.at("AssetsName").get_to(discount.AssetsName);
}
