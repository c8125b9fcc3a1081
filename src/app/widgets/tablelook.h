// What all tables have in common.
#pragma once

class QTableView;

// Rows without numbers and as high as a line of text; titles that begin where their texts do.
void giveTableLook(QTableView&);
// That look, for a list of which one whole row is chosen.
void giveListLook(QTableView&);
