namespace Tamberlyn.Game;

/// <summary>Converts the player to and from a <see cref="PlayerSave"/>.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>The record that the inventories were loaded from. Parts that the player does not use are saved again unchanged.</summary>
    PlayerSave? inventorySource;

    public PlayerSave GenerateSaveData()
    {
        var position = NeedTeleport ? lastTpPos : Transform.Position;
        var save = new PlayerSave
        {
            id = IsMine ? SessionManager.UserId : Guid,
            positionX = position.X, positionY = position.Y, positionZ = position.Z,
            rotationX = _rotationX, rotationY = _rotationY,
            health = stateData.health, thirst = stateData.thirst, hunger = stateData.hunger, air = stateData.air, experience = stateData.exp,
            isCrouch = stateData.isCrouched,
            isFly = controller.OrNull() is { playerMoveState: PlayerMoveState.Fly },
        };
        if (!IsMine)
            return save;
        save.quickbar = Array.ConvertAll(playerInterface?.quickbarView?.quckbarEntryArray ?? [], static entry => InventorySave.FromSlot(entry?.slot));
        save.equipment = inventorySource?.equipment ?? [];
        save.inventory = inventorySource?.inventory ?? [];
        save.potionEffects = inventorySource?.potionEffects ?? [];
        save.building = inventorySource?.building ?? new BuildingSave();
        return save;
    }

    /// <summary>Local player only. Requires <see cref="PlayerSave.HasInventories"/>.</summary>
    public void LoadInventory(PlayerSave save)
    {
        inventorySource = save;
        if (playerInterface?.quickbarView is not { } quickbar)
            return;
        for (var i = 0; i < quickbar.quckbarEntryArray.Length; i++)
            quickbar.quckbarEntryArray[i]?.Set(save.quickbar!.ElementAtOrDefault(i)?.ToSlot());
        quickbar.Select(quickbar.slotEntryIndex);
    }

    /// <summary>Applies everything but the position. The record is untrusted.</summary>
    void ApplySave(PlayerSave save)
    {
        stateData.health = Math.Clamp(save.health, 0, configData.maxHealth);
        (stateData.thirst, stateData.hunger) = (Math.Max(save.thirst, 0), Math.Max(save.hunger, 0));
        (stateData.air, stateData.exp) = (Math.Max(save.air, 0), Math.Max(save.experience, 0));
        if (float.IsFinite(save.rotationX + save.rotationY))
            ForceRotate(save.rotationX % 360, save.rotationY);
        if (save.isCrouch)
            controller.OrNull()?.SetCrouched(true);
        if (save.isFly && WorldEntity.Instance is not { modeData.noFly: true })
            SetMoveStateFly();
        if (save.HasInventories)
            LoadInventory(save);
    }
}
