namespace Tamberlyn.Game;

/// <summary>Starts the placement of a building from a shop.</summary>
public static class BuildingPlacement
{
    /// <summary>In blocks. A guest reaches 56, also up and down.</summary>
    const float MaxPreviewReach = 50;

    /// <summary>Shows the placement preview in front of the local player. Returns false if the player cannot build now.</summary>
    /// <param name="tryPay">Called when the player confirms the position, so that cancelling costs nothing. Null if the building is paid for.</param>
    public static bool TryBegin(BuildingProductData building, Func<bool>? tryPay)
    {
        if (building.structure is not { } structure || !CheckCanBegin())
            return false;
        var player = LocalPlayer.Instance!;
        player.playerInterface.templatePlacingView.ShowPreview(building, GetPreviewPosition(structure, player.Entity.Transform.Position, player.Entity.Transform.Forward), tryPay);
        return true;
    }

    /// <summary>Whether the local player may start a building; if not, the player is told why. A ghost that has no position yet is dropped.</summary>
    public static bool CheckCanBegin()
    {
        if (LocalPlayer.Instance is not { playerInterface: { } hub } player)
            return false;
        var texts = LocalizationManager.GetLocalizeData();
        if (hub.templatePlacingView.IsManualBuildActive)
            ManualBuildingShopMenu.ShowCantBuildTwiceDialog(hub.Transform);
        else if (player.Entity.IsMounted || player.Entity.IsInVehicle)
            hub.ShowToolTip(texts.cantBuildWhileMounted);
        else if (WorldEntity.Instance is { modeData.noBuilding: true })
            hub.privateMessageView.SendPrivateMessage(texts.cantBuildBlockAdventure);
        else
        {
            if (player.IsHoldingManualPreview)
                hub.manualCardView.OnCancelButton();
            return true;
        }
        return false;
    }

    /// <summary>One building length ahead of the player, or nearer if a guest could not reach its far end, inside the world's bounds.</summary>
    public static Vector3Int GetPreviewPosition(StructureData structure, Vector3 playerPosition, Vector3 forward)
    {
        var (length, direction) = (Math.Max(structure.sizeX, structure.sizeZ), Vector3.Round(forward));
        var distance = Math.Min(length, MathF.Floor(MaxPreviewReach / direction.Length() - length / 2f));
        var position = Vector3.Round(playerPosition, MidpointRounding.ToNegativeInfinity) + Vector3.UnitY + distance * direction;
        return ValidateBuildingPos(new((int)position.X, (int)position.Y, (int)position.Z));
    }

    public static Vector3Int ValidateBuildingPos(Vector3Int position) => new(
        Math.Clamp(position.X, 1, WorldConstants.WorldBlockSizeX - 1),
        Math.Clamp(position.Y, 1, WorldConstants.WorldBlockSizeY - 1),
        Math.Clamp(position.Z, 1, WorldConstants.WorldBlockSizeZ - 1));
}
