#pragma once

// Works out which station supplies which, and tells the level's designer of recipes that hints cannot follow: two
// ways to one item, and stocks that nothing fills.
void CreateReceiptTree();
