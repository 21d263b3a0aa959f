namespace Tamberlyn.Game;

/// <summary>A player who has slept in a bed respawns beside it, as long as it stands.</summary>
public sealed partial class LocalPlayer
{
    HomeSave? home;

    /// <summary>The position of the feet beside the player's bed; null without one.</summary>
    Vector3? FindBedside()
    {
        if (home is not { bed: var bed, bedside: var bedside } || !PlayerActions.MayBeBed(bed))
            return null;
        if (ChunkProvider.SafeGet(bed.X, bed.Y, bed.Z) is { isWasOnceCompleted: true } && !BodyPlacement.CanStandIn(bedside))
            bedside = BodyPlacement.FindGroundNear(bed + Vector3Int.Up) ?? bedside;
        return bedside - Vector3.UnitY / 2;
    }

    void SetHome(Vector3Int bed, Vector3Int bedside)
    {
        if (home?.bed != bed)
            NetworkManager.ShowChatLine(LocalizationManager.GetLocalizeData().homeBed);
        home = new() { bed = bed, bedside = bedside };
    }
}
