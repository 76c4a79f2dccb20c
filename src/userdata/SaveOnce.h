#pragma once

// While one lives nothing writes the account's record, whoever saves; at its end one save writes it all. So
// what is claimed is marked and paid together, whenever the game is killed:
//
//   const SaveOnce once;
//   records.LastDayBounsDate = now;
//   RewardsManager::Instance().AddReward(rewards, /*merge=*/true);
//
// One within another waits for the outer one.
class SaveOnce {
public:
    SaveOnce();
    ~SaveOnce();
    SaveOnce(const SaveOnce&) = delete;
    SaveOnce& operator=(const SaveOnce&) = delete;
};
