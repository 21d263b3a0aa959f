namespace Tamberlyn.Game;

/// <summary>Converts the player to and from a <see cref="PlayerSave"/>.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>Min seconds between two records that a client sends because its items have changed.</summary>
    const float RecordSendInterval = 1;

    bool isMasterRecordOutdated;
    float nextRecordSendTime;

    /// <summary>The saved building in progress, until it is resumed when the world has loaded.</summary>
    BuildingSave? savedBuilding;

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
            nickname = Nickname,
        };
        if (!IsMine)
            return save;
        (save.quickbar, save.equipment, save.inventory) = (QuickBar.Save(), Equipment.Save(), Inventory.Save());
        save.potionEffects = SavePotionEffects();
        save.building = savedBuilding ?? TemplatePreviewMesher.Save();
        return save;
    }

    /// <summary>
    /// Call it when items pass between the player and the world or a chest. Whoever lost the connection within the interval would have them twice,
    /// or not at all.
    /// </summary>
    internal void SendRecordSoon() => nextRecordSendTime = 0;

    /// <summary>The master stores chests at once. With an older record of this player, a lost connection would double or lose what was moved.</summary>
    void SendOutdatedRecord()
    {
        if (!isMasterRecordOutdated || Time.Now < nextRecordSendTime || Runner is null || !IsLoaded || SessionManager.IsGlobalOnlineWorld)
            return;
        (isMasterRecordOutdated, nextRecordSendTime) = (false, Time.Now + RecordSendInterval);
        NetworkManager.ActionReceivePlayerSaveOriginalRequest();
    }

    /// <summary>Applies everything but the position. The record is untrusted.</summary>
    void ApplySave(PlayerSave save)
    {
        SetStats(save.health, save.thirst, save.hunger, save.air, save.experience);
        savedBuilding = save.building;
        if (float.IsFinite(save.rotationX + save.rotationY))
            ForceRotate(save.rotationX % 360, save.rotationY);
        if (save.isCrouch)
            controller.OrNull()?.SetCrouched(true);
        if (save.isFly && IsFlightAllowed)
            SetMoveStateFly();
        if (save.HasInventories)
            LoadInventory(save);
    }
}
