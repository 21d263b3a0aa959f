namespace Tamberlyn.Game;

/// <summary>The local player's part in building by hand.</summary>
public sealed partial class LocalPlayer
{
    /// <summary>The reach for ghost blocks. It is long, because the next block may be on the far side of the roof.</summary>
    const float ManualBuildDistance = 100;

    /// <summary>The camera looks down by this many degrees when the player starts to carry a ghost.</summary>
    const float PreviewPitch = 25;

    /// <summary>Hides the player, who now moves a building's ghost, and pulls the camera back to show all of it.</summary>
    public void BeginHoldingPreview(StructureData structure)
    {
        Set3rdCameraOffset(new(structure.sizeX, structure.sizeY, structure.sizeZ));
        ForceRotate(_rotationX, -PreviewPitch);
        Entity.renderData.SetLayer(RenderLayers.Ghost);
        Entity.SetHandObjectVisible(false);
        ResetAnimatedInteraction();
        IsHoldingManualPreview = true;
    }

    /// <summary>Undoes the camera and visibility changes of <see cref="BeginHoldingPreview"/>.</summary>
    public void RestoreView(PlayerViewState view)
    {
        Set3rdCameraOffset(default);
        Entity.renderData.SetLayer(RenderLayers.OwnBody);
        Entity.SetHandObjectVisible(true);
        SetCameraMode((int)view);
    }

    /// <param name="block">The block of the building in progress that the ray meets.</param>
    static bool IsHitManualPreview(Ray ray, out BuildingTemplateBlock? block)
    {
        block = TemplatePreviewMesher.instance is { IsManualActive: true } mesher ? mesher.Raycast(ray, ManualBuildDistance) : null;
        return block is not null;
    }

    /// <summary>Returns true if the building in progress takes the action, whatever the player holds.</summary>
    static bool TryPlacePreviewBlock(HitInfo hitInfo)
    {
        if (TemplatePreviewMesher.instance is not { } mesher || !mesher.CanBuild(hitInfo))
            return false;
        // A miss right after a placement is swallowed, so that the turning view does not break what was just built.
        if (hitInfo.previewBlock is { } block)
            mesher.AutoPlaceBlock(block);
        return true;
    }
}
