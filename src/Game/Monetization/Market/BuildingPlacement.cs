namespace Tamberlyn.Game;

/// <summary>Starts the placement of a building from a shop.</summary>
public static partial class BuildingPlacement
{
    /// <summary>Shows the placement preview in front of the local player. Returns false if the world does not allow building.</summary>
    /// <param name="tryPay">Called when the player confirms the position, so that cancelling costs nothing. False refuses the placement.</param>
    public static bool TryBegin(BuildingProductData building, Func<bool> tryPay)
    {
        if (building.structure is not { } structure || WorldEntity.Instance.OrNull() is not { } world || PlayerEntity.Instance.OrNull() is not { } player)
            return false;
        if (world.modeData is { noBuilding: true })
        {
            player.playerInterface?.privateMessageView.SendPrivateMessage(LocalizationManager.GetLocalizeData().cantBuildBlockAdventure);
            return false;
        }
        ShowPreview(building, GetPreviewPosition(structure, player.Transform.Position, player.Transform.Forward), tryPay);
        return true;
    }

    /// <summary>One building length ahead of the player, inside the world's bounds.</summary>
    public static Vector3Int GetPreviewPosition(StructureData structure, Vector3 playerPosition, Vector3 forward)
    {
        var position = Vector3.Round(playerPosition, MidpointRounding.ToNegativeInfinity) + Vector3.UnitY + Math.Max(structure.sizeX, structure.sizeZ) * Vector3.Round(forward);
        return ValidateBuildingPos(new((int)position.X, (int)position.Y, (int)position.Z));
    }

    public static Vector3Int ValidateBuildingPos(Vector3Int position) => new(
        Math.Clamp(position.X, 1, WorldConstants.WorldBlockSizeX - 1),
        Math.Clamp(position.Y, 1, WorldConstants.WorldBlockSizeY - 1),
        Math.Clamp(position.Z, 1, WorldConstants.WorldBlockSizeZ - 1));

    /// <summary>Implemented by the building system. Replaces any preview that is already shown.</summary>
    static partial void ShowPreview(BuildingProductData building, Vector3Int position, Func<bool> tryPay);
}
