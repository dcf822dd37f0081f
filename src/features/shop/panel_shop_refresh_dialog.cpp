/*
 * Registers the dialog with the UI on waking and keeps the amount given to Init.
 */
#include "features/shop/panel_shop_refresh_dialog.h"

#include "engine/core/describe.h"
#include "ui/ui.h"

COMPONENT(Panel_ShopRefreshDialog)

void Panel_ShopRefreshDialog::OnAwake() { UI::AddPanel(this); }
void Panel_ShopRefreshDialog::Init(float curCostValue) { curPlayerCurrencyValue = curCostValue; }
