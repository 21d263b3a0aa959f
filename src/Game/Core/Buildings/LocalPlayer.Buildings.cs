namespace Tamberlyn.Game;

/// <summary>The local player's part in building by hand.</summary>
public sealed partial class LocalPlayer
{
    /// <summary>The camera looks down by this many degrees when the player starts to carry a ghost.</summary>
    const float PreviewPitch = 25;

    /// <summary>
    /// Farther above the ground, the player is put neither after carrying a building nor beside a new one. In an online world, others could have built what is up
    /// there, high in the air, and wait there with beasts.
    /// </summary>
    const float MaxLift = 8;

    /// <summary>Where the player has taken up the building.</summary>
    Vector3 previewStart;

    /// <summary>Where the player will be without the building.</summary>
    Vector3 PositionAfterPreview => IsHoldingManualPreview && IsLift(previewStart, Destination) ? previewStart : Destination;

    /// <summary>The player is positioning a building preview, and moves without collision meanwhile.</summary>
    public bool IsHoldingManualPreview { get; set; }

    /// <summary>The player is in a building tool rather than in normal play, and can't be hurt.</summary>
    public bool IsNotNormalPlayer => IsHoldingManualPreview || InGameBuilder.Instance is { IsBuilding: true };

    /// <summary>Hides the player, who now moves a building's ghost.</summary>
    public void BeginHoldingPreview()
    {
        ForceRotate(_rotationX, -PreviewPitch);
        Entity.renderData.SetLayer(RenderLayers.Ghost);
        Entity.SetHandObjectVisible(false);
        ResetAnimatedInteraction();
        IsHoldingManualPreview = true;
        previewStart = Destination;
    }

    public void EndHoldingPreview()
    {
        if (PositionAfterPreview != Destination)
            PerformTeleport(previewStart, new(_rotationX, 0));
        IsHoldingManualPreview = false;
    }

    /// <summary>Unless that would lift the player high into the air.</summary>
    internal void StepBesideBuilding(Vector3Int cell, float yaw)
    {
        if (!IsLift(Destination, cell))
            TeleportPlayerLPC(cell, new Vector2(yaw, 0));
    }

    static bool IsLift(Vector3 from, Vector3 to) => to.Y > MaxLift + Math.Max(from.Y, PerlinNoise.GetHeightMap((int)to.X, (int)to.Z));

    /// <summary>Undoes the camera and visibility changes of <see cref="BeginHoldingPreview"/>.</summary>
    public void RestoreView(PlayerViewState view)
    {
        Entity.renderData.SetLayer(RenderLayers.OwnBody);
        Entity.SetHandObjectVisible(true);
        SetCameraMode((int)view);
    }
}
