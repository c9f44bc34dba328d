#pragma once

#include "engine/object/Singleton.h"
#include "game/gameplay/customers/CustomerController.h"

// Lets customers in, finds them a place at the counter, and knows who can be served. Customers who have left
// wait in a pool to come again.
class CustomerManager : public SingletonOnce<CustomerManager> {
 public:
  std::vector<Ref<Node>> listStartPos;        // the two doors
  std::vector<Ref<Node>> posOrder;            // the places at the counter
  std::vector<std::string> listCustomerName;  // templates
  std::vector<Ref<CustomerController>> listCustomer;
  int currentLayer = 1;  // falls with each who comes or leaves, so that they pass behind each other

  void OnEnable() override;
  void OnStart() override;

  void CreateCus();
  // A customer of a lesson, with an order of its own.
  void CreateCusTut(const Node& door, int place, FoodOrder order);
  bool DoneCreatCus() const { return isPoolDone_; }
  void HideAllCus();

  // Who wants something still, those on their way in too.
  int CountGuests() const;
  // No more will come, and who is left is on the way out.
  static bool AreAllServed();
  std::vector<CustomerController*> GetListCusOrder() const;
  CustomerController* GetCusMinTimeOrder() const;
  CustomerController* GetFirstCusOrderWithFood(const std::string& food) const;

  Vec3 GetPosOrder(int index) const;
  void FreePosOrder(int index);
  void FreeAllPos() { isTaken_.assign(posOrder.size(), false); }
  Vec3 GetGoOutPos() const;

  FIELDS(CustomerManager, listStartPos, posOrder, listCustomerName)

 private:
  Routine FillPool();
  CustomerController* Make(const std::string& name);
  int TakePosition();
  void Enter(CustomerController& customer, Vec3 start, FoodOrder order, int position);
  template <class Match>
  CustomerController* LeastPatient(const Match& match) const;

  std::vector<bool> isTaken_;
  bool isPoolDone_ = false;
};
