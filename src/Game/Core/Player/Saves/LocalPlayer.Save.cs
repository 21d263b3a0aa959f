namespace Tamberlyn.Game;

/// <summary>Converts the player to and from a <see cref="PlayerSave"/>.</summary>
public sealed partial class LocalPlayer
{
    /// <summary>Min seconds between two records that a client sends because its items have changed.</summary>
    const float RecordSendInterval = 2;

    /// <summary>If true, a record is sent as soon as the interval is over.</summary>
    internal bool isMasterRecordOutdated;

    float nextRecordSendTime;

    /// <summary>The saved building in progress, until it is resumed when the world has loaded.</summary>
    BuildingSave? savedBuilding;

    public PlayerSave GenerateSaveData()
    {
        var position = Destination;
        return new PlayerSave
        {
            id = SessionManager.UserId,
            positionX = position.X, positionY = position.Y, positionZ = position.Z,
            rotationX = _rotationX, rotationY = _rotationY,
            health = Entity.stateData.health, thirst = Entity.stateData.thirst, hunger = Entity.stateData.hunger, air = Entity.stateData.air, experience = Entity.stateData.exp,
            isCrouch = Entity.stateData.isCrouched,
            isFly = controller.playerMoveState == PlayerMoveState.Fly,
            nickname = Entity.Nickname,
            quickbar = QuickBar.Save(), equipment = Equipment.Save(), inventory = Inventory.Save(),
            potionEffects = SavePotionEffects(),
            building = savedBuilding ?? TemplatePreviewMesher.Save(),
            home = home,
            lostItems = LostItemSlots.Save(),
            killer = Entity.isNetDied ? death.Killer : null, deathCause = (byte)death.Cause,
        };
    }

    /// <summary>
    /// Call it when items pass between the player and the world or a chest. Whoever lost the connection within the interval would have them twice,
    /// or not at all.
    /// </summary>
    internal void SendRecordSoon() => (isMasterRecordOutdated, nextRecordSendTime) = (true, 0);

    /// <summary>The master stores drops at once. With an older record of this player, a lost connection would double or lose what was moved.</summary>
    void SendOutdatedRecord()
    {
        if (!isMasterRecordOutdated || Time.Now < nextRecordSendTime || Entity.Runner is null || !Entity.IsLoaded || SessionManager.IsGlobalOnlineWorld)
            return;
        (isMasterRecordOutdated, nextRecordSendTime) = (false, Time.Now + RecordSendInterval);
        NetworkManager.ActionReceivePlayerSaveOriginalRequest();
    }

    /// <summary>Applies everything but the position.</summary>
    void ApplySave(PlayerSave save)
    {
        Entity.SetStats(save.health, save.thirst, save.hunger, save.air, save.experience);
        savedBuilding = save.building;
        home = save.home;
        if (save.killer is { } killer)
            death = (killer, (PlayerEntity.DeathCause)save.deathCause);
        ForceRotate(save.rotationX, save.rotationY);
        if (save.isCrouch)
            controller.SetCrouched(true);
        if (save.isFly && IsFlightAllowed)
            SetMoveStateFly();
        if (save.HasInventories)
            LoadInventory(save);
    }
}
