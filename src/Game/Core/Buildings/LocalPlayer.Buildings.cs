namespace Tamberlyn.Game;

/// <summary>The local player's part in building by hand.</summary>
public sealed partial class LocalPlayer
{
    /// <summary>The camera looks down by this many degrees when the player starts to carry a ghost.</summary>
    const float PreviewPitch = 25;

    float heightBeforePreview;

    /// <summary>The player is positioning a building preview, and moves without collision meanwhile.</summary>
    public bool IsHoldingManualPreview { get; set; }

    /// <summary>The player's height, or while it carries a preview over roofs, that before.</summary>
    internal float StandingHeight => IsHoldingManualPreview ? heightBeforePreview : Entity.Transform.Position.Y;

    /// <summary>The player is in a building tool rather than in normal play, and can't be hurt.</summary>
    public bool IsNotNormalPlayer => IsHoldingManualPreview || InGameBuilder.Instance is { IsBuilding: true };

    /// <summary>Hides the player, who now moves a building's ghost.</summary>
    public void BeginHoldingPreview()
    {
        ForceRotate(_rotationX, -PreviewPitch);
        Entity.renderData.SetLayer(RenderLayers.Ghost);
        Entity.SetHandObjectVisible(false);
        ResetAnimatedInteraction();
        (heightBeforePreview, IsHoldingManualPreview) = (StandingHeight, true);
    }

    /// <summary>Undoes the camera and visibility changes of <see cref="BeginHoldingPreview"/>.</summary>
    public void RestoreView(PlayerViewState view)
    {
        Entity.renderData.SetLayer(RenderLayers.OwnBody);
        Entity.SetHandObjectVisible(true);
        SetCameraMode((int)view);
    }
}
