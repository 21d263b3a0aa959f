namespace Tamberlyn.Game;

/// <summary>Operating blocks by using them or stepping on them: doors, dynamite, switches, plates and command blocks.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>The cell below the eyes, which holds the pressure plate or trap that the player stands on.</summary>
    public Vector3Int StandingCell => Vector3Int.CellOf(EyePosition) + Vector3Int.Down;

    /// <summary>Returns false if the block has no action, in which case the press uses what is in hand.</summary>
    internal bool InteractBlock(HitInfo hitInfo)
    {
        var cell = hitInfo.blockDestroyPos;
        var id = BlockProvider.GetIgnorePerlin(cell);
        if (BlockDataBase.Get(id) is not { isInteractive: true } block)
            return false;
        if (id == BlockDataBase.DynamiteID)
        {
            if (ModeAllowsBuilding)
                NetworkManager.RPC_TriggerDynamite(Runner, cell);
        }
        else if (id == BlockDataBase.FireWorkID)
            MechanismsSystem.TriggerFireworks(cell);
        else if (block.isTrigger)
            UseSwitch(cell, id);
        else if (id == BlockDataBase.CommandBlockID)
            EditCommandBlock(cell);
        else if (id == BlockDataBase.DoorID)
            InteractWithDoorInHitPosition(cell);
        else if (block.interactedMesh is not null)
            MechanismsSystem.Toggle(cell, id);
        else if (block != BlockDataBase.Instance.dynamiteTriggered)
            return false;
        Audio_UseBlock(block);
        return true;
    }

    static void InteractWithDoorInHitPosition(Vector3Int cell)
    {
        var other = cell + (CellState.IsSecondaryPart(BlockProvider.GetRotationWXYZ(cell.X, cell.Y, cell.Z)) ? Vector3Int.Down : Vector3Int.Up);
        MechanismsSystem.Toggle(cell, BlockDataBase.DoorID);
        if (BlockProvider.GetIgnorePerlin(other) == BlockDataBase.DoorID)
            MechanismsSystem.Toggle(other, BlockDataBase.DoorID);
    }

    static void UseSwitch(Vector3Int cell, ushort id)
    {
        if (MechanismsSystem.IsSwitch(id))
            MechanismsSystem.Toggle(cell, id);
        MechanismsSystem.AddTurnedSwitchLPC(cell);
        MechanismsSystem.Instance?.ProceedSignal(cell, isPressurePlate: false);
    }

    void EditCommandBlock(Vector3Int cell)
    {
        if (playerInterface.Exists() && MechanismsSystem.Instance is { } mechanisms)
            playerInterface.ShowCommandBlockEditor(mechanisms.scripts.GetValueOrDefault(cell, ""), script => NetworkManager.RPC_AddScriptData(Runner, cell, script));
    }

    /// <summary>Fires the pressure plate or tripwire that the player stands on. Called once per frame.</summary>
    internal void TryTriggerMechanism()
    {
        var cell = StandingCell;
        if (BlockDataBase.Get(BlockProvider.GetIgnorePerlin(cell)) is not { isTrigger: true, isInteractive: false } trigger)
            return;
        if (trigger.id == BlockDataBase.WireTrapID)
        {
            SendBlockUpdate(cell, 0, BlockDataBase.Instance.air);
            AudioManager.Existing.OrNull()?.PlayRandomSoundAtPosition(trigger.activation, cell);
        }
        MechanismsSystem.Instance?.ProceedSignal(cell, isPressurePlate: trigger.id == BlockDataBase.PressurePlateID);
    }
}
