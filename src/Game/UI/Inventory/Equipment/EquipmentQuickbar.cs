namespace Tamberlyn.Game;

/// <summary>The quickbar of the equipment window. It gives the list of armor nothing else in exchange, which would vanish from that list.</summary>
public sealed class EquipmentQuickbar : QuickbarMenuBase
{
    public override void SelectEntry(SlotEntry clicked)
    {
        if (clicked.slot.baseData is { } data && !Equipment.IsWearable(data) && SlotEntry.Selected?.SceneObject.GetInParents<EquipmentListAllMenu>() is not null)
            SlotEntry.Selected = clicked;
        else
            base.SelectEntry(clicked);
    }

    /// <summary>Puts armor on, as in the list of armor.</summary>
    public override void UseEntry(SlotEntry clicked)
    {
        if (EquipmentMenu.HoldsArmor(clicked))
            SlotInteractions.TryMoveOver(clicked);
    }
}
