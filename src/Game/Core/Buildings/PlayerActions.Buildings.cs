namespace Tamberlyn.Game;

/// <summary>A building that is built block by block takes the clicks on its ghost blocks.</summary>
public sealed partial class PlayerActions
{
    /// <summary>The reach for ghost blocks. It is long, because the next block may be on the far side of the roof.</summary>
    const float ManualBuildDistance = 100;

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
