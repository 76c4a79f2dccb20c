#include "userdata/UserBasicDataJSON.h"

#include "userdata/ArchiveMembers.h"
#include "userdata/UserBasicData.h"
#include "userdata/UserDeviceLocalData.h"
#include "utility/RTPEncrypter.h"

using namespace archive;

namespace {

// Each is a text in an object within a text. Those that lack something are left out.
struct AsDiscounts : Packed<AsObject<Packed<AsValue>>> {
    template <class T>
    static T Read(const Json& json) {
        T discounts;
        const Json texts = Json::parse(json.get<std::string>());
        for (const Json& text : texts) {
            try {
                const Discount discount = Json::parse(text.get<std::string>()).get<Discount>();
                discounts[discount.Id] = discount;
            } catch (const Json::out_of_range& error) {
                engine::LogWarning("a discount is left out: ", error.what());
            }
        }
        return discounts;
    }
};

// Whatever else the text may be is an offer that has not begun.
struct AsOneTimeOffer : Packed<AsValue> {
    template <class T>
    static T Read(const Json& json) {
        const Json offer = Json::parse(json.get<std::string>(), nullptr, /*allow_exceptions=*/false);
        return offer.is_object() ? offer.get<T>() : T();
    }
};

struct AsRTPData : AsValue {
    static Json Write(const RTPData& data) {
        Json json = data;
        json["PreRTP"] = ShortNumber(data.PreRTP);
        return json;
    }
};

// What older versions wrote in place of "EncryptedRTP".
void ReadOlderLuck(Reader& member, UserBasicData& data) {
    member("LongLucky", data.LuckyCount);
    member.Try([&] {
        member.Section("RTP", [&](Reader& members) {
            members("NormalBetsDic", data.NormalBets, asCounts);
            members("NormalWinsDic", data.NormalWins, asCounts);
            members("NormalSpinTimesDic", data.NormalSpinTimes, asCounts);
            members("LuckyCount", data.LuckyCount);
            members("WelfareClearCount", data.WelfareClearCount);
        });
    });
}

} // namespace

template <class Members>
void UserBasicDataJSON::VisitStatus(Members& member, UserBasicData& data) {
    member("FirstSpin", data.IsFirstSpin, asText);
    member("FirstScore", data.IsFirstScore, asText);
    member("FirstLoadingFaceBook", data.IsFirstLoadingFaceBook, asText);
    member("FristLoginApple", data.IsFirstLoginApple, asText);
    member("FistStartGameBonus", data.IsFistStartGameBonus, asText);
}

template <class Members>
void UserBasicDataJSON::VisitMisc(Members& member, UserBasicData& data) {
    member.Value("PlayerPayState", static_cast<int>(data.PlayerPayState.Get()), [&data](int state) {
        *data.PlayerPayState = TypeUtility::GetEnumFromInt(state, UserPayState::FreeUser);
    });
    member.Value("NoADS", data.NoAds(), [&data](bool hasNone) {
        if (hasNone)
            data.SetNoAds();
    });
    member("RegistrationTime", data.RegistrationTime);
    member("RegisterVersion", data.RegisterVersion);
    member("PiggyBankCoins", data.PiggyBankCoins);
    member("TimesHasPaidInPiggy", data.TimesHasPaidInPiggy);
    member("FacebookLikes", data.LikeOurAppInFacebook);
    member("IsNeverShowGuideComment", data.IsNeverShowGuideComment);
    member("IsLaterShowRateUs", data.IsLaterShowRateUs);
    member("LastGuideStarCommentTime", data.LastGuideStarCommentTime);
    member("LastWatchRewardAdMailTimeStamp", data.LastWatchRewardAdMailTimeStamp);
    member("LastWatchBigWinRewardAdTimeStamp", data.LastWatchBigWinRewardAdTimeStamp);
    member("LastOpenFeedbackByMailTimeStamp", data.LastOpenFeedbackByMailTimeStamp);
    member("FirstStoreStampCollectedTimeStamp", data.FirstStoreStampCollectedTimeStamp);
    member("StoreDailyBonusAcumulatedDays", data.StoreDailyBonusAccumulatedDays);
    member("WheelLevel", data.WheelLevel);
    member("StoreDailyBonusLastBonusDate", data.StoreDailyBonusLastBonusDate);
    member("CardSysDataBytes", data.CardSysDataBytes);
    member("BuyNumber", data.BuyNumber);
    member("FavouriteMachines", data.FavouriteMachines);
    member("TotalPayAmount", data.TotalPayAmount);
    member.Try([&] { member("LastPayTime", data.LastPayTime); });
    member.Value(
        "PayCountPerDay", data.PayCountPerDay(), [&data](int count) { data._payCountPerDay = count; });
    member("IsAllVipMachineUnlock", data.IsAllVipMachineUnlock);
    member("LastReceiveBroadcastId", data.LastReceivedBroadcastId);
    member("MailAddress", data.MailAddress);
    member("HasRegisterMail", data.HasRegisterMail);
    // Devices are only ever added, by whoever compares the copies.
    member.Value("DeviceIdHistory", data.DeviceIdHistory.Get(), [](const std::string&) {});
    member("AdIdStr", data.AdIdStr);
    member("AdIdType", data.AdIdType);
    member("LastBetId", data.LastBetId);
    member("ClubUserData", data.ClubData, Packed<AsValue>());
    member("OneTimeOfferData", data.OTOUserData, AsOneTimeOffer());
    member("AnalysisData", data.AnalysisData, asText);
    member("FreeWheelBonus", data.FreeWheelBonus);
    member("LastGiftNumber", data.LastGiftNumber); // or another device would take the gift again
    member.Clear(data.DeepLinkList);
    member("DeepLinkData", data.DeepLinkList);
    member("NewPiggyBankCoins", data.NewPiggyBankCoins, asPackedTexts);
    member("PayRecords", data.PayRecords, asPackedTexts);
    member("PurchasedPruductIdDict", data.PurchasedPruductIdDict, asPackedTexts);
    member("GrantedTransactions", data.GrantedTransactions);
    member("GiftCount", data.GiftCount);
    member("MailInforList", data.MailInforList);
    member("SettledMails", data.SettledMails);
    member("TakenMails", data.TakenMails);
    member("SettledGifts", data.SettledGifts);
    member("StoreStampRewards", data.StoreStampRewards, asPackedTexts);
    member("FavoriteBetDict", data.FavoriteBetDict, asPackedTexts);
}

template <class Members>
void UserBasicDataJSON::VisitActivities(Members& member, UserBasicData& data) {
    member("LastBackRewardTimeStamp", data.LastBackRewardTimeStamp);
    member.Clear(data.CardCollection, data.CardNeedRevel);
    member("CollectCard", data.CardCollection);
    member("NeedRevelCard", data.CardNeedRevel);
    member("MissionActiveStartTimeStamp", data.MissionActiveStartTimeStamp);
    member("PassStartTimeStamp", data.PassActiveStartTimeStamp);
    member("PayMachineStartTimeStamp", data.PayMachineStartTimeStamp);
    member("WinningBoostStartTimeStamp", data.WinningBoostStartTimeStamp);
    member("WinningBoostEndTimeStamp", data.WinningBoostEndTimeStamp);
    member("RevivePayAmount", data.revivePayAmount);
    member("WinningBoostCalculateInTheEnd", data.WinningBoostCalculateInTheEnd);
    member("WinningBoostBuffRewardCredits", data.WinningBoostBuffRewardCredits);
    member("WinningBoostBuffCollectedReward", data.WinningBoostBuffCollectedReward);
    member("WinningBoostBuffRatio", data.WinningBoostBuffRatio);
    member("WinningBoostBuffEndTimeStamp", data.WinningBoostBuffEndTimeStamp);
    member("NewSnakeLadderIsAbsoluteFirst", data.NewSnakeLadderAbsoluteFirstStamp);
    member("NewBingoAbsoluteFirstStamp", data.NewBingoAbsoluteFirstStamp);
    member("CardSysSeasonStartTimeStamp", data.CardSysSeasonStartTimeStamp);
    member.Clear(data.SprintDays); // or this device's would count for the copy's missions
    member("SprintDays", data.SprintDays, asPackedTexts);
    member("NewSnakeLadderStartTimeStamp", data.NewSnakeLadderStartTimeStamp);
    member("NewBingoStartTimeStamp", data.NewBingoStartTimeStamp);
    member("NewSnakeLadderDataBytes", data.NewSnakeLadderDataBytes);
    member("CardSysSeasonDataBytes", data.CardSysSeasonDataBytes);
    member("NewBingoDataBytes", data.NewBingoDataBytes);
    member("ChargeActivityCurCount", data.ChargeActivityCurCount);
    member("ChargeActivityStartTimeStamp", data.ChargeActivityStartTimeStamp);
    member("LastEasterDailyBonusDateTime", data.LastEasterDailyBonusDateTime);
    member("EasterBonusDay", data.EasterBonusDay, asText);
    member("CashBackLevel", data.CashBackLevel);
    member("CashBackUnCollectPrize", data.CashBackUnCollectPrize);
    member("CashBackStartTimeStamp", data.CashBackStartTimeStamp);
    member("CashBackIsPayed", data.CashBackIsPayed);
    member("PayMachineCashBackUnCollectPrize", data.PayMachineCashBackUnCollectPrize);
    member("PayMachineCashBackStartTimeStamp", data.PayMachineCashBackStartTimeStamp);
    member("PayMachineCashBackLastBonus", data.PayMachineCashBackLastBonus);
    member("PassLevel", data.PassLevel, asText);
    member("PassActivityId", data.PassActivityId, asText);
    member("MissionTargets", data.MissionTargets);
    member("ExpansiveMissionTargets", data.ExpansiveMissionTargets);
    member("LimitedMissionTargets", data.LimitedMissionTargets);
    member("PassMissionIndexDict", data.PassMissionIndexDict, asPackedObject);
    member("PayMachineCashBackBuff", data.PayMachineCashBackBuff, asPackedObject);
    member.Clear(data.DiscountList);
    member("Discount", data.DiscountList, AsDiscounts());
    member("PayMachineLockStateDic", data.PayMachineLockStateDic, asPackedTexts);
    member("AdrenergicRunningSaves", data.AdrenergicRunningSaves, asPackedTexts);
    member("AdrenergicSaves", data.AdrenergicSaves, asPackedTexts);
    member("DoubleSpecialWinBuff", data.DoubleSpecialWinBuff, asPackedTexts);
    member("DoubleSpecialWinBuffValid", data.DoubleSpecialWinBuffValid, AsLowerText());
}

template <class Members>
void UserBasicDataJSON::VisitLuck(Members& member, UserBasicData& data) {
    member("LuckyCount", data.LuckyCount);
    member("WelfareClearCount", data.WelfareClearCount);
    member("RTPData", data.RTPPool, AsObject<AsObject<Packed<AsRTPData>>>());
}

template <class Members>
void UserBasicDataJSON::VisitMissions(Members& member, UserBasicData& data) {
    member("LastFreshTime", data.LastFreshMissionTimeStamp);
    member("MissionDatas", data.MissionDatas, asTexts);
    member("MissionScore", data.MissionScore, asCounts);
    member("MissionExtraDatas", data.MissionExtraDatas, asObject);
    member("BingoLastFreshTime", data.LastFreshBingoMissionTimeStamp);
    member("BingoMissionDatas", data.BingoMissionDatas, asTexts);
    member("BingoMissionExtraDatas", data.BingoMissionExtraDatas, asObject);
}

template <class Members>
void UserBasicDataJSON::VisitAll(Members& member, UserBasicData& data) {
    LevelData& level = *data._userLevel;
    member.Value("UserLevel", level.Level, [&level](float value) { level.Level = value; });
    member.Value("UserLevelPoint", level.LevelPoint, [&data, &level](float value) {
        level.LevelPoint = value;
        data._userLevelProgress = data.LevelProgress(); // unless the next member tells it
    });
    member("UserLevelProgress", data._userLevelProgress);
    member.Section("Status", [&](auto& members) { VisitStatus(members, data); });
    member("VipPoint", data._vipPoint);
    member("Credits", data._credits);
    member("LastBonusDay", data.LastHourBonusDateTime);
    member("LastDayBounsDate", data.LastDayBonusDateTime);
    member("LastCloseScorePageData", data.LastCloseScorePageTime);
    member("DayBonusDaysType", data.BonusDaysType);
    member("HistoryMaxPaid", data.HistoryMaxPaid);
    member.Section("Misc", [&](auto& members) { VisitMisc(members, data); });
    member("LastLoginDate", data.LastLoginDateTime);
    member("LoginDays", data.LoginDays);
    member("LoginTimes", data.LoginTimes);
    member("LastSpinDate", data.LastSpinDate);
    member("SpinDays", data.SpinDays);
    member("HasBoughtSpecialOffer", data.HasBoughtSpecialOffer, asText);
    member("LastShowSpecialOffer", data.LastShowSpecialOffer);
    member("FirstEnterGameTime", data.FirstEnterGameTime);
    member("Email", data.FacebookBindEmail);
    member("LastPurchaseItemID", data.LastPurchaseItemID);
    member("CreditsWhenLastPurchase", data.CreditsWhenLastPurchase);
    member("LuckyWhenLastPurchase", data.LuckyWhenLastPurchase);
    member("LuckyAddPeriodProgress", data._luckyAddPeriodProgress);
    member("IsSuperVIP", data.IsSuperVIP, asText);
    member("WasSuperVIP", data.WasSuperVIP, asText);
    member.Section("Activities", [&](auto& members) { VisitActivities(members, data); });
    member.Clear(data.RTPPool);
    member.Try([&] {
        member.Section(
            "EncryptedRTP",
            [&](auto& members) { VisitLuck(members, data); },
            {RTPEncrypter::EncryptDataString, RTPEncrypter::DecryptDataString});
    });
    member.Clear(
        data.MissionDatas,
        data.MissionExtraDatas,
        data.MissionScore,
        data.LastDailyMissionStartTime, // these follow from the missions
        data.LastDailyMissionChain,
        data.LastWeeklyMissionStartTime,
        data.LastWeeklyMissionChains,
        data.MissionChainProgressDict,
        data.DailyMissionCost, // would be another player's
        data.LastPassFinalRewawrd,
        data.lastLimitedTargetId,
        data.lastLimitedEndTime,
        data.BingoMissionDatas,
        data.BingoMissionExtraDatas,
        data.LastFreshMissionTimeStamp,
        data.LastFreshBingoMissionTimeStamp);
    member.Section("Mission", [&](auto& members) { VisitMissions(members, data); });
}

Json UserBasicDataJSON::CreatDataDic() {
    Writer writer;
    VisitAll(writer, UserBasicData::Instance());
    return writer.json;
}

void UserBasicDataJSON::UseJSONToData(const Json& copy) {
    UserBasicData& data = UserBasicData::Instance();
    Reader::Changes changes;
    Reader reader(copy, changes);
    VisitAll(reader, data);
    if (!copy.contains("EncryptedRTP"))
        ReadOlderLuck(reader, data);
    for (const auto& change : changes)
        change();
    data.OnLoad();
    UserDeviceLocalData::Instance().FirstEnterGameTime = data.FirstEnterGameTime.Get();
}
