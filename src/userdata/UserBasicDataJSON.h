#pragma once
#include <nlohmann/json_fwd.hpp>

class UserBasicData;

// The player's account as the server keeps it. Its members are listed once, for both directions.
class UserBasicDataJSON {
public:
    static nlohmann::ordered_json CreatDataDic();
    // Throws std::exception, and changes nothing, if a value makes no sense. Missing members change nothing.
    // The record is not saved.
    static void UseJSONToData(const nlohmann::ordered_json& copy);

private:
    template <class Members>
    static void VisitAll(Members& member, UserBasicData& data);
    template <class Members>
    static void VisitStatus(Members& member, UserBasicData& data);
    template <class Members>
    static void VisitMisc(Members& member, UserBasicData& data);
    template <class Members>
    static void VisitActivities(Members& member, UserBasicData& data);
    template <class Members>
    static void VisitLuck(Members& member, UserBasicData& data);
    template <class Members>
    static void VisitMissions(Members& member, UserBasicData& data);
};
