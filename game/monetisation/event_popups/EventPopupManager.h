#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/object/Singleton.h"
#include "game/data/EventPopupData.h"

class Node;

// Popups that the server sends: announcements, sales, gifts. Their screens are files that are downloaded
// beforehand, and their rules decide which of them the map shows by itself.
class EventPopupManager : public SingletonPersistent<EventPopupManager> {
 public:
  bool cacheHasEventActive = false;  // some packs of the shop are sold three for two

  void FetchEventPopupData();
  void ResetAll();  // the player is another one
  void IncreateMapCount(const std::string& scene);
  static Action<> CanAutoPopup();

  // Those that keep a button on the map.
  std::vector<EventPopupData> GetListCanShowButton() const;
  void LoadButtonBundle(const EventPopupData& popup, Action<const Node*> onLoaded);
  static void Open(const EventPopupData& popup);

  // Its offer was bought, so it needs no button any more.
  void NoteBought(int eventId) { listBuyEventIds_.insert(eventId); }

  // --- the sale of three for two
  int GetTimeEventBuy2Get1Remaining() const;  // seconds, or -1
  int HasIAPPackSale(int packId) const;       // the sale's id, or -1

 private:
  void TakeList(const std::vector<EventPopupData>& list);
  std::vector<const EventPopupData*> FindDue();
  void ShowLast(std::vector<EventPopupData> due);
  void NoteShown(const EventPopupData& popup);
  bool MayShow(const EventPopupData& popup, const EventPopupDataParams& rules);
  // The first time may do without.
  bool CountsLevels(int eventId, const EventPopupDataParams& rules) const;
  bool HasLevelsBetween(int eventId, const EventPopupDataParams& rules) const;
  bool IsAllowedByKey(const EventPopupDataParams& rules) const;
  void FindSale();
  void DoUpdateBuy2Get1Event(const EventPopupData& popup);
  void UpdateBuy2Get1();

  std::vector<EventPopupData> listEventPopupDatas_;
  std::set<int> listShowEventIds_;  // in this run
  std::set<int> listBuyEventIds_;
  std::map<int, int> eventPopupMapCount_;   // levels begun since the last time
  std::map<int, int> eventPopupShowIndex_;  // in its list of such numbers
  EventPopupData buy2Get1EventData_;        // an id of 0: none
  RoutineHandle buy2Get1EventUpdate_;
};
