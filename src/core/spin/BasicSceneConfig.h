#pragma once
#include "config/SheetConfigBase.h"
#include "tables/AudioType.h"

ENUM(BackgroundType, Idle, Spin, Freespin, Max)
ENUM(ShowBackgroundEffectType, None, HighOrSpecialWin, Respin, HighWin, Max)
ENUM(CloseBackgroundEffectType, None, NoRespin, Max)
ENUM(FreeSpinEffectType, Countious, Pause)
ENUM(ActivityIconPlaceType, Left, Right, Beside, Pylon, Below) // of the icons of events: nodes of
                                                               // Game/ActivityIcons.json
ENUM(MissionPlaceType, Column, Corner, Middle)                 // of the missions' widget: nodes of its view
ENUM(TournamentPlaceType, Column, Apart, Above, Corner, Pylon, Tower) // of the tournament: nodes of its view
ENUM(CollectionProcessType, SingleLocation, MultiLocation, Max)

// What the machine's scene looks and sounds like, from the same sheet as the rules of its spins. Texts name
// templates, pictures and animations; an empty one leaves the thing out or takes the scene's own.
class BasicSceneConfig : public SheetConfigBase {
public:
    using SheetConfigBase::SheetConfigBase;

    // The reels and their frame.
    const bool ForceChangeReel = Key("IsForceChangeReel");
    const float ReelSpeedScale = GetFloatValueFromKey("ReelSpeedScale", 1);
    const std::string MultiLinePayLineNumber = Key("MultiLinePayLineNumber");
    const std::string MultiFrameAsset = Key("MultiFrameAsset");
    const std::string MultiLineBackAsset = Key("MultiLineBackAsset");
    const std::string ReelSkin = Key("ReelSkin");
    const std::string ReelSkinFrame = Key("ReelSkinFrame");
    const std::string ReelFramePrefab = Key("ReelFramePrefab");
    const std::string ThemeReelBackGroup = Key("ThemeReelBackGroup");
    const std::string ReelBackGroup = Key("ReelBackGroup");
    const std::string ReelBackFrame = Key("ReelBackFrame");
    const std::string PayLine = Key("PayLine");
    const std::string ReelLightMaskImage = Key("ReelLightMaskImage");
    const std::string ReelLightHighLightImage = Key("ReelLightHighLightImage");
    const std::string HighLight = Key("HighLight");
    const std::string MirrorReelShadowUpSimple = Key("MirrorReelShadowUpSimple");
    const std::string ReelShadowUp = Key("ReelShadowUp");
    const std::string ReelShadowUpSimple = Key("ReelShadowUpSimple");
    const std::string ReelShadowUpProperty = Key("ReelShadowUpProperty");
    const std::string ReelShadowDown = Key("ReelShadowDown");
    const std::string ReelShadowDownProperty = Key("ReelShadowDownProperty");
    const std::string SingleReelShadowUp = Key("SingleReelShadowUp");
    const std::string SingleReelShadowUpSimple = Key("SingleReelShadowUpSimple");
    const std::string SingleReelShadowDownSimple = Key("SingleReelShadowDownSimple");
    const std::string SingleReelShadowDown = Key("SingleReelShadowDown");
    const std::string BackgroundDecorate = Key("BackgroundDecorate");
    const std::string BackgroundDecoratePrefab = Key("BackgroundDecoratePrefab");
    const std::string ReelFrameTopBoard = Key("ReelFrameTopBoard");
    const std::string PuzzleSymbolPrefabName = GetKeyTemplate("PuzzleSymbolName");
    const bool IsHideReelLightParent = Key("IsHideReelLightParent");
    const bool NoReelShadow = Key("NoReelShadow");
    const bool HideReelShadowTopDown = Key("HideReelShadowTopDown");
    const bool UserBlurImage = Key("UserBlurImage");
    const bool IsReelBackSlice = Key("IsReelBackSlice");
    const bool IsCanvasAlphaEnable = Key("CanvasAlphaEnable");
    const bool IsNeedUpperBorder = Key("IsNeedUpperBorder");
    const int PayLineCanvasSortingLayer = Key("PayLineCanvasSortingLayer");
    const int MirrorReelShadowUpSortOrder = Key("MirrorReelShadowUpSortOrder");
    const int ReelBackJointSlice = Key("ReelBackJointSlice");
    const float SymbolUnitDistanceFactor = GetFloatValueFromKey("SymbolUnitDistanceFactor", 1);
    const float ReelPositionOffsets = Key("ReelPositionOffset");
    const float SymbolScaleFactor = GetFloatValueFromKey("SymbolScaleFactor", 1);
    const float CanvasAlphaValue = Key("CanvasAlphaValue");
    const float CustomReelFrameOnPad = Key("CustomReelFrameOnPad");
    const float NormalBlurFactor = Key("NormalBlurFactor");
    const float HypeBlurFactor = Key("HypeBlurFactor");
    const std::vector<int> ReelStartPos = Key("ReelStartPos");
    const std::vector<int> ReelBigWinFrameLightWithParameter = Key("ReelBigWinFrameLightWithParameter");
    const std::vector<int> ReelBackShow = Key("ReelBackShow");
    const std::vector<float> PuzzleReelPosition = Key("PuzzleReelPosition");
    const std::vector<float> PayLineRectPos = Key("PayLineRectPos");
    const std::vector<float> PaylineWidth = Key("PaylineWidth");
    const std::vector<float> ReelLightHighLightPos = Key("ReelLightHighLightPos");
    const std::vector<float> ReelCutAreaOffsets = Key("ReelCutAreaOffset");
    const std::vector<float> ReelCutAreaSizeDelta = Key("ReelCutAreaSizeDelta");
    const std::vector<float> ReelCutAreaAnchoredPosOffsets = Key("ReelCutAreaAnchoredPosOffsets");
    const std::vector<float> HighLightLocalPos = Key("HighLightLocalPos");
    const std::vector<float> HighLightLocalScale = Key("HighLightLocalScale");
    const std::vector<float> BackgroudDecorateOffsets = Key("BackgroudDecorateOffsets");
    const std::vector<float> ReelFrameOffsets = Key("ReelFrameOffsets");
    const std::vector<float> ReelBackFrameOffsets = Key("ReelBackFrameOffsets");
    const std::vector<float> JackpotPoolOffsets = Key("JackpotPoolOffsets");
    const std::vector<float> ReelBackLeftFramePos = Key("ReelBackLeftFramePos");
    const std::vector<float> ReelBackRightFramePos = Key("ReelBackRightFramePos");
    const std::vector<float> ReelBackLeftPos = Key("ReelBackLeftPos");
    const std::vector<float> ReelBackRightPos = Key("ReelBackRightPos");

    // What stands around the reels.
    const bool IsUseKMBet = Key("IsUseKMBet");
    const std::string BackgroundPrefab = Key("BackgroundPrefab");
    const std::string MachineBackgroundPrefab = Key("MachineBackgroundPrefab");
    const std::string MachineAds = Key("MachineAds");
    const std::string MachineAdsPrefab = Key("MachineAdsPrefab");
    const ActivityIconPlaceType ActivityIconPlace = GetKeyEnum<ActivityIconPlaceType>("ActivityIconPlace");
    const MissionPlaceType MissionPlace = GetKeyEnum<MissionPlaceType>("MissionPlace");
    const TournamentPlaceType TournamentPlace = GetKeyEnum<TournamentPlaceType>("TournamentPlace");
    const std::string MachineBorder = Key("MachineBorder");
    const std::vector<float> MachineBorderOffsets = Key("MachineBorderOffsets");
    const std::string MachineRocker = Key("MachineRocker");
    const std::string MachineLight = Key("MachineLight");
    const bool IsNeedTopBottomLine = Key("IsNeedTopBottomLine");
    const std::string MachineTopLine = Key("MachineTopLine");
    const std::string MachineBottomLine = Key("MachineBottomLine");
    const std::string ThemeMachineBottomBar = Key("ThemeMachineBottomBar");
    const std::string ThemeMachineTopBar = Key("ThemeMachineTopBar");
    const std::string BetWinFrameImage = Key("BetWinFrameImage");
    const bool IsHiddenInputCardImg = Key("IsHiddenInputCardImg");
    const bool IsBetWinFrameSimpleMode = Key("IsBetWinFrameSimpleMode");

    // Effects on the background.
    const std::string BackgroundEffectPrefab = Key("BackgroundEffectPrefab");
    const std::string BackgroundEffectSpinPrefab = Key("BackgroundSpinEffect");
    const std::string BackgroundEffectIdlePrefab = Key("BackgroundIdleEffect");
    const std::string BackgroundEffectFreespinPrefab = Key("BackgroundFreespinEffect");
    const bool ShowBackgroundEffectWhenFix = Key("ShowBackgroundEffectWhenFix");
    const bool BackgroundEffectMultiType = Key("BackgroundEffectMultiType");
    const bool BackgroundEffectStartOn = Key("BackgroundEffectStartOn");
    const float BackgroundEffectStartDelay = Key("BackgroundEffectStartDelay");
    const ::CloseBackgroundEffectType CloseBgEffectType =
        GetKeyEnum("CloseBackgroundEffectType", ::CloseBackgroundEffectType::Max);
    const ::ShowBackgroundEffectType ShowBgEffectType =
        GetKeyEnum("ShowBackgroundEffectType", ::ShowBackgroundEffectType::Max);
    const ::BackgroundType FreespinBackgroundEffectType =
        GetKeyEnum("FreespinBackgroundEffectType", ::BackgroundType::Max);

    // Lights and effects of reels and symbols.
    const bool IsMultiLineSuperSymbolLight = Key("IsMultiLineSuperSymbolLight");
    const bool IsMultiLineSpecialSymbolEmphasize = Key("IsMultiLineSpecialSymbolEmphasize");
    const bool IsntAfterReelHype = Key("IsntAfterReelHype");
    const int AdjustReelCount = Key("AdjustReelCount");
    const std::string MeshLightEffect = Key("MeshLightEffect");
    const std::string FrozenFadeInEffect = Key("FrozenFadeInEffect");
    const std::string FrozenFadeOutEffect = Key("FrozenFadeOutEffect");
    const std::string RespinPreEffect = Key("RespinPreEffect");
    const std::string StartEffect = Key("StartEffect");
    const std::string SpecialSymbolLightEffect = Key("SpecialSymbolLightEffect");
    const std::string MidReelWaitEndEffect = Key("MidReelWaitEndEffect");
    const std::string SuperSymbolLightEffect = Key("SuperSymbolLightEffect");
    const std::string IdleSideLightEffect = Key("IdleSideLightEffect");
    const std::string HighBetSideLightEffect = Key("HighBetIdleSideLightEffect");
    const std::string HypeSideLightEffect = Key("HypeSideLightEffect");
    const std::string LowWinSideLightEffect = Key("LowWinSideLightEffect");
    const std::string HighWinSideLightEffect = Key("HighWinSideLightEffect");
    const std::string DragonMachineReelEffect = Key("DragonMachineReelEffect");
    const std::string SlowDownReelEffect = Key("SlowDownReelEffect");
    const std::string RedHotSlideEffect = Key("RedHotSlideEffect");
    const std::string IdleReelFreeSpinEffect = Key("IdleReelFreeSpinEffect");
    const bool HasIdleReelSideEffect = Key("HasIdleReelSideEffect");
    const bool HasSpinReelSideEffect = Key("HasSpinReelSideEffect");
    const bool HasRespinReelSideEffect = Key("HasRespinReelSideEffect");
    const bool HasNormalWinReelSideEffect = Key("HasNormalWinReelSideEffect");
    const bool HasBigWinReelSurroundingsEffect = Key("HasBigWinReelSurroundingsEffect");
    const bool IsPaylineStrongSpecialEffect = Key("IsPaylineStrongSpecialEffect");
    const bool IsOnlyMiddleReelHighLowWinEffect = Key("IsOnlyMiddleReelHighLowWinEffect");
    const bool IsOnlyMiddleReelLightEffect = Key("IsOnlyMiddleReelLightEffect");
    const bool IsOnlyMiddleReelIdleReelSideEffect = Key("IsOnlyMiddleReelIdleReelSideEffect");
    const bool IsOnlyMiddleReelLightEndEffect = Key("IsOnlyMidReelLightEnd");
    const bool IsSuperSymbolMulti = Key("IsSuperSymbolMulti");
    const bool IsNoSpinEndEffect = Key("IsNoSpinEndEffect");
    const bool IsSpecialMachine = Key("IsSpecialMachine");
    const bool CanPlaySpecialSymbolEffect = Key("CanPlaySpecialSymbolEffect");
    const bool RespinReelSpecialEffect = Key("RespinReelSpecialEffect");
    const bool IsHaveDynamicEffect = Key("IsHaveDynamicEffect");
    const bool EnableSpecialSymbolEffectIndex = Key("EnableSpecialSymbolEffectIndex");
    const std::vector<float> ReelIdleEffectOffsets = Key("ReelIdleEffectOffsets");
    const std::vector<float> ReelSpinEffectOffsets = Key("ReelSpinEffectOffsets");
    const std::vector<float> ReelSpinEndEffectOffsets = Key("ReelSpinEndEffectOffsets");
    const std::vector<float> HypeEffectOffsets = Key("HypeEffectOffsets");
    const std::vector<float> SymbolEffectOffsets = Key("SymbolEffectOffsets");
    const std::vector<float> ReelNormalWinEffectOffsets = Key("ReelNormalWinEffectOffsets");
    const std::vector<float> ReelBigWinEffectOffsets = Key("ReelBigWinEffectOffsets");
    const std::vector<float> ReelSpecialEffectOffsets = Key("ReelSpecialEffectOffsets");
    const std::vector<float> DarkSymbolColors = Key("DarkSymbolColors");
    const std::vector<std::string> SlowDownTriggleSymbol = Key("SlowDownTriggleSymbol");
    const std::vector<std::string> HighLightSymbols = Key("HighLightSymbols"); // glow on running reels
    const std::string ReelBgEffect = Key("ReelBgEffect");
    const std::string ReelSymbolEffect = Key("ReelSymbolEffect");
    const std::string SpecialReelBackReelBg = Key("SpecialReelBackReelBg");

    // Suspense, and how long things take.
    const std::vector<float> ReelSpinTimes = Key("ReelSpinTimes");
    const std::vector<float> ExtraReelSpinTimes = Key("ExtraReelSpinTimes");
    const float PostSpinWaitTimeWhenRespin = GetFloatValueFromKey("PostSpinWaitTimeWhenRespin", -1);
    const std::vector<std::string> HypeEffectForRatio = Key("HypeEffectForRatio");
    const std::vector<std::vector<std::string>> HypeEffectForSpecialWin =
        GetKeyGroups("HypeEffectForSpecialWin");
    const bool StayEffectWhileHype = Key("StayEffectWhileHype");
    const std::vector<AudioType> HypeAudios = GetKeySounds("HypeAudios");

    // Bonus games.
    const std::string SmallGameEffect = Key("SmallGameEffect");
    const bool HitTwinkle = Key("HitTwinkle"); // butterflies bring the wins of free spins
    const std::string ButterflyHitEffect = Key("ButterFlyHitEffect");
    const std::string ButterflyHitTwinkleEffect = Key("ButterFlyHitTwinkleEffect");
    const std::string FreeSpinSymbolFlyEffect = Key("FreeSpinSymbolFlyEffect");
    const std::string BonusWildAnimation = Key("BonusWildAnimation");
    const std::string ChangeAnim = Key("ChangeAnim");
    const std::vector<std::string> RewindAnimations = Key("RewindAnimations");
    const std::string SmallGamePrefab = Key("SmallGamePrefab");
    const std::vector<std::string> SmallGamePrefabs = Key("SmallGamePrefabs"); // the view, and its extra reel
    const std::string LuckyRatioPrefab = Key("LuckyRatioPrefab");
    const std::map<int, std::string> WheelPrefabNameDict =
        GetKeyNames("WheelPrefabNameDict"); // by payout row
    const ::FreeSpinEffectType FreeSpinEffectType =
        GetKeyEnum("FreeSpinEffectType", ::FreeSpinEffectType::Countious);
    const bool FreespinEffectNoDelay = Key("FreespinEffectNoDelay");
    const bool EnableTriggerSmallGameDelay = Key("EnableTriggerSmallGameDelay");
    const float SwitchSymbolSound1Delay = Key("SwitchSymbolSound1Delay");
    const float SwitchSymbolSound2Delay = Key("SwitchSymbolSound2Delay");
    const float SwitchSymbolSound3Delay = Key("SwitchSymbolSound3Delay");
    const float SwitchSymbolEffectStartDelay = Key("SwitchSymbolEffectStartDelay");
    const float SwitchSymbolEffectEndDelay = Key("SwitchSymbolEffectEndDelay");
    const float ButterFlyHitTwinkleEnterDelay = Key("ButterFlyHitTwinkleEnterDelay");
    const float ButterFlyHitTwinkleEnterAndLeaveDelay = Key("ButterFlyHitTwinkleEnterAndLeaveDelay");
    const float FreespinHintDelay = Key("FreespinHintDelay");
    const float FreeSpinEffectDelay = Key("FreeSpinEffectDelay");
    const float TriggerSmallGameDelay = Key("TriggerSmallGameDelay");
    // What has started the game lights up and changes one after the other, not together.
    const bool EnableTriggerSmallGameEffectsDelay = Key("EnableTriggerSmallGameEffectsDelay");
    const float TriggerSmallGameWinEffectDelay = Key("TriggerSmallGameWinEffectDelay");
    const float TriggerSmallGameEffectsDelay = Key("TriggerSmallGameEffectsDelay");
    const float TriggerSmallGameEffectsDelayInterval = Key("TriggerSmallGameEffectsDelayInterval");
    const float TriggerSmallGameEffectsDuration = Key("TriggerSmallGameEffectsDuration");
    const std::vector<float> SwitchSymbolDelays = Key("SwitchSymbolDelays");

    // Collecting.
    const std::string CollectEffect = Key("CollectEffect");
    const std::string CollectCompleteEffect = Key("CollectCompleteEffect");
    const std::string CollectHintEffect = Key("CollectHintEffect");
    const std::string CollectAlwaysEffect = Key("CollectAlwaysEffect");
    const std::string CollectSymbolEffect = Key("CollectSymbolEffect"); // on each that is full
    const std::string CollectSlider = Key("CollectSlider");
    const float CollectFlyDuration = Key("CollectFlyDuration");
    const float CollectAnimatorDuration = Key("CollectAnimatorDuration"); // before it flies
    // Whether all that is collected goes to one place, or each to one of its own.
    const ::CollectionProcessType CollectionProcessType =
        GetKeyEnum("CollectionProcessType", ::CollectionProcessType::Max);

    // A panel behind the symbols, and what free spins make of it.
    const std::string SpecialReelBackEffect = Key("SpecialReelBackEffect");
    const std::string SpecialReelBackAnim = Key("SpecialReelBackAnim");
    const std::string SpecialReelBackIdleAnimTrigger = Key("SpecialReelBackIdleAnimTrigger");
    const float SpecialReelBackStartDelay = Key("SpecialReelBackStartDelay");

    // Jackpots.
    const std::string JackpotSelect = Key("JackpotSelect"); // offers to raise the bet
    const std::string JackpotTips = Key("JackpotTips");
    const bool HideJackpotScore = Key("HideJackpotScore");
    const bool HideJackpotScoreWhenSmallGame = Key("HideJackpotScoreWhenSmallGame");

    // Sounds.
    const AudioType NormalWinSideSound = GetKeyEnum("NormalWinSideAudio", AudioType::None);
    const AudioType MachineBGM = GetKeyEnum("MachineBGM", AudioType::None);
    const AudioType MachineBGMEffect = GetKeyEnum("MachineBGMEffect", AudioType::None);
    const AudioType SpecialBGM = GetKeyEnum("SpecialBGM", AudioType::None);
    const AudioType SpecialBGMEffect = GetKeyEnum("SpecialBGMEffect", AudioType::None);
    const AudioType ButterflyUpAudio = GetKeyEnum("ButterflyUpAudio", AudioType::None);
    const AudioType ButterflyDownAudio = GetKeyEnum("ButterflyDownAudio", AudioType::None);
    const AudioType ButterflyHitAudio = GetKeyEnum("ButterflyHitAudio", AudioType::None);
    const AudioType SwitchSymbolSound1 = GetKeyEnum("SwitchSymbolSound1", AudioType::None);
    const AudioType SwitchSymbolSound2 = GetKeyEnum("SwitchSymbolSound2", AudioType::None);
    const AudioType SwitchSymbolSound3 = GetKeyEnum("SwitchSymbolSound3", AudioType::None);
    const AudioType FrozenAudio = GetKeyEnum("FrozenAudio", AudioType::None);
    const AudioType BreakFrozenAudio = GetKeyEnum("BreakFrozenAudio", AudioType::None);
    const AudioType CollectFlyAudio = GetKeyEnum("CollectFlyAudio", AudioType::None);
    const AudioType SpecialAudio = GetKeyEnum("SpecialAudio", AudioType::None);
    const AudioType FreespinHintAudio = GetKeyEnum("FreespinHintAudio", AudioType::None);
    const AudioType FreespinBGM = GetKeyEnum("FreespinBGM", AudioType::None); // beside the music
    const AudioType FreeSpinCountDownSound = GetKeyEnum("FreespinCountDownAudio", AudioType::None);
    const AudioType FreeSpinEnd = GetKeyEnum("FreespinEndAudio", AudioType::None);
    const AudioType FreespinAdditionAudio = GetKeyEnum("FreespinAdditionAudio", AudioType::None);
    const AudioType RespinAudio = GetKeyEnum("RespinAudio", AudioType::None);
    const AudioType BonusBetAudio = GetKeyEnum("BonusBetAudio", AudioType::None);
    const AudioType BonusBetPowerAudio = GetKeyEnum("BonusBetPowerAudio", AudioType::None);
    const int SpinReelSoundNumber = Key("SpinReelSoundNumber");
    const std::vector<AudioType> SpinReelSoundNames = GetKeySounds("SpinReelSoundNames");

private:
    std::string GetKeyTemplate(std::string_view key) const; // of a symbol
    std::vector<AudioType> GetKeySounds(std::string_view key) const;
    std::vector<std::vector<std::string>> GetKeyGroups(std::string_view key) const; // A~B,C
    std::map<int, std::string> GetKeyNames(std::string_view key) const;             // 1,A,2,B
};
