import QtQuick
import News.Profile

GroupedTableView {
    required property ZVIHTipCell controller

    table: controller.table
}
