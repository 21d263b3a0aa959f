using static Tamberlyn.Game.PlayerEntity;

namespace Tamberlyn.Game;

/// <summary>Operating blocks, traders and vehicles with a press, and triggers by stepping on them.</summary>
public sealed partial class PlayerActions
{
    internal static bool IsBed(BlockData? data)
    {
        var blocks = BlockDataBase.Instance;
        ReadOnlySpan<BlockData> beds =
        [
            blocks.bedBlack, blocks.bedBlue, blocks.bedCyan, blocks.bedGray, blocks.bedGreen, blocks.bedOrange,
            blocks.bedPink, blocks.bedPurple, blocks.bedRed, blocks.bedWhite, blocks.bedYellow,
        ];
        return data is not null && beds.Contains(data);
    }

    /// <summary>Whether a bed stands in the cell. Far away it may not be generated yet, and is untouched then, unless a change is recorded.</summary>
    internal static bool MayBeBed(Vector3Int cell) => NetworkManager.GetCurrentBlock(cell) is not { } current || IsBed(BlockDataBase.Get(current.Block));

    public void InteractBlock(HitInfo hitInfo)
    {
        if (hitInfo.interactedBlockData is not { } block)
            return;
        var (blocks, cell, id) = (BlockDataBase.Instance, hitInfo.blockDestroyPos, hitInfo.interactedBlockId);
        if (block == blocks.chest)
            ChestInteractEntity.TryOpen(cell);
        else if (block == blocks.workbench || block == blocks.anvil || block == blocks.grinder)
            UseStation(block, cell, ModelBool.IsSmithing);
        else if (block == blocks.alchemyTable || block == blocks.magicTable || block == blocks.enchantmentTable)
            UseStation(block, cell, ModelBool.IsAlcheming);
        else if (block == blocks.furnace || block == blocks.bonfire)
            UseStation(block, cell, null);
        else if (block == blocks.door)
            InteractWithDoorInHitPosition(hitInfo);
        else if (block == blocks.hatch || block == blocks.gateStone || block == blocks.gateWood)
            MechanismsSystem.Toggle(cell, id);
        else if (IsBed(block))
            player.restInBedInteraction.LieDown(cell);
        else if (block == blocks.chair)
            player.sitInChairInteraction.SitDown(cell);
        else if (block == blocks.dynamite && !IsProtected(cell))
            NetworkManager.RPC_TriggerDynamite(Entity.Runner, cell);
        else if (block == blocks.fireworks)
            MechanismsSystem.TriggerFireworks(cell);
        else if (block.isTrigger)
            UseSwitch(cell, id);
        else if (id == BlockDataBase.CommandBlockID && !(NetworkManager.IsClient && RefuseBuilding(cell)))
            EditCommandBlock(cell);
        Entity.Audio_UseBlock(block);
    }

    /// <summary>Returns true if the entity is a trader, whose menu has opened. Other villagers only answer.</summary>
    bool InteractEntity(HitInfo hitInfo)
    {
        var isTrading = false;
        if (CharacterEntity.TryGetCharacter(hitInfo.Target, out var character))
            OpenTrade(character, ref isTrading);
        // A tap goes on to hit the villager.
        if (!isTrading && hitInfo.isUseOnly)
            character?.AnswerTo(Entity);
        return isTrading;
    }

    /// <summary>Enters the vehicle, if it is the player's own.</summary>
    public void InteractVehicle(HitInfo hitInfo)
    {
        if (hitInfo.vehicleCollider?.SceneObject.GetInParents<VehicleEntity>() is not { } vehicle || Entity.IsInVehicle)
            return;
        if (!IsMyVehicle(vehicle))
        {
            PlayerInterface.Notify(texts => string.Format(texts.belongsTo, ForeignText.Isolate(vehicle.OwnerName)));
            return;
        }
        if (Entity.stateData.isSwim)
            return;
        vehicle.HandleAuthority();
        Entity.UseVehicleRpc(vehicle);
    }

    bool IsMyVehicle(VehicleEntity vehicle) => vehicle == Entity.SpawnedTransport || vehicle.IsOwnedBy(Entity);

    /// <summary>Opens the window of a crafting station.</summary>
    partial void ShowStationView(BlockData station, Vector3Int cell);

    /// <summary>Opens the trade menu and plays the villager's greeting, if the villager has a trade list.</summary>
    partial void OpenTrade(CharacterEntity character, ref bool isTrading);

    /// <param name="pose">Held while the station's window is open.</param>
    void UseStation(BlockData station, Vector3Int cell, ModelBool? pose)
    {
        ShowStationView(station, cell);
        if (pose is not { } name || player.playerInterface.currentView is null)
            return;
        player.SetModelBoolNetworked(name, true);
        PlayerInterface.HideCraftView += () =>
        {
            // The window also closes when the player is despawned.
            if (Entity.Exists() && Entity.HasStateAuthority)
                player.SetModelBoolNetworked(name, false);
        };
    }

    static void InteractWithDoorInHitPosition(HitInfo hitInfo) => MechanismsSystem.TryTriggerDoor(hitInfo.blockDestroyPos);

    static void UseSwitch(Vector3Int cell, ushort id)
    {
        if (MechanismsSystem.IsSwitch(id))
            MechanismsSystem.Toggle(cell, id);
        MechanismsSystem.Instance?.ProceedSignal(cell, isPressurePlate: false);
    }

    void EditCommandBlock(Vector3Int cell)
    {
        if (MechanismsSystem.Instance is { } mechanisms)
            player.playerInterface.ShowCommandBlockEditor(mechanisms.scripts.GetValueOrDefault(cell, ""), script => NetworkManager.RPC_AddScriptData(Entity.Runner, cell, script));
    }

    /// <summary>Fires the pressure plate or tripwire that the player stands on. Called once per frame.</summary>
    internal void TryTriggerMechanism()
    {
        var cell = Entity.StandingCell;
        if (BlockDataBase.Get(BlockProvider.GetIgnorePerlin(cell)) is not { isTrigger: true, isInteractive: false } trigger)
            return;
        MechanismsSystem.Instance?.ProceedSignal(cell, isPressurePlate: trigger.id == BlockDataBase.PressurePlateID);
        if (trigger.id == BlockDataBase.WireTrapID)
        {
            SendBlockUpdate(cell, 0, BlockDataBase.Instance.air);
            AudioManager.Existing.OrNull()?.PlayRandomSoundAtPosition(trigger.activation, cell);
        }
    }
}
