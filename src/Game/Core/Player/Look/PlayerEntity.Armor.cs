using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>The worn armor, as everybody sees it on the player.</summary>
public sealed partial class PlayerEntity
{
    const int ArmorIdBits = 10;

    /// <summary>For each <see cref="Equipment"/> slot, the index of its item in the item table plus 1, or 0.</summary>
    [Networked] private partial ulong NetworkArmor { get; set; }

    /// <summary>The armor that the model shows, by slot.</summary>
    internal ItemArmorsData?[] WornArmor { get; private set; } = new ItemArmorsData?[Equipment.SlotCount];

    /// <summary>Owner only.</summary>
    internal void PublishArmor(Equipment worn)
    {
        var packed = 0ul;
        for (var slot = 0; slot < Equipment.SlotCount; slot++)
            if (worn.SlotArray[slot].baseData is ItemArmorsData armor)
                packed |= (ulong)(armor.id + 1) << slot * ArmorIdBits;
        if (Runner is null || packed == NetworkArmor)
            return;
        NetworkArmor = packed;
        ShowArmor();
    }

    void ShowArmor()
    {
        WornArmor = [.. Enumerable.Range(0, Equipment.SlotCount).Select(slot =>
            ItemDataBase.Get((int)(NetworkArmor >> slot * ArmorIdBits & (1 << ArmorIdBits) - 1) - 1 + ItemDataBase.FirstId) is ItemArmorsData armor
                && Equipment.GetIndexForAutoPlace(armor) == slot ? armor : null)];
        renderData.PaintArmor(WornArmor, Look);
        // Its layers may be new.
        ReloadShader();
        recordedLight = null;
        Local?.firstPersonHand.Dress();
    }

    void OnNetworkArmorChanged(ulong previous, ulong current) => ShowArmor();
}
