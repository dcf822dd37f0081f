/*
 * Holds one shop entry as plain public values, given one by one or read from a config row; the row
 * constructor delegates to the other, so both fill the same fields.
 */
#pragma once
#include <string>

#include "config/data_list.h"

// One entry of a list of shops.
struct ShopInfo {
  ShopInfo(int id, std::string name, int shopID, int commodityType, std::string commodityName)
      : id(id),
        name(std::move(name)),
        shopID(shopID),
        commodityType(commodityType),
        commodityName(std::move(commodityName)) {}
  explicit ShopInfo(const Row& row)
      : ShopInfo(row.GetInt("id"), row.GetString("Name"), row.GetInt("ShopID"), row.GetInt("CommodityType"),
                 row.GetString("Text")) {}

  int id;
  std::string name;
  int shopID, commodityType;
  std::string commodityName;
};
