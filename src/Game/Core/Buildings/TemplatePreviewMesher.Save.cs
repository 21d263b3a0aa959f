namespace Tamberlyn.Game;

/// <summary>Saving and resuming a block-by-block build. Which blocks are placed is read from the world.</summary>
public sealed partial class TemplatePreviewMesher
{
    /// <summary>Empty unless a block-by-block build is running.</summary>
    public static BuildingSave Save() => instance is { IsManualActive: true, buildingInfo: { } building } mesher
        ? new()
        {
            pos = mesher.GetBuildPos(),
            buildingId = building.id,
            // The last index would mark the building as finished.
            lastOrdered = Math.Min(mesher.GetLastOrdered(), mesher._blocks.Count - 2),
            rotation = mesher._rotation,
            standing = mesher.standingCount,
        }
        : new();

    /// <summary>Resumes a saved build. Call it once the world around the player has loaded.</summary>
    public static bool Load(BuildingSave? save)
    {
        if (save?.Product is not { } product)
            return false;
        if (instance is not { } mesher)
        {
            Log.Error("BuildingCard instance was not assigned");
            return false;
        }
        mesher.Resume(product, save);
        return true;
    }

    void Resume(BuildingProductData product, BuildingSave save)
    {
        // Not in placement mode, which would lift the ghost onto the finished walls.
        ShowPreview(product, save.pos, placementMode: false);
        RotatePreview(save.rotation);
        HidePreviewManual();
        RecalculateProgress();
        ManualBuildingCardView.Instance?.ResumeBuilding(product);
        StartManualBuilding(product.GetTitleText(), product.currency);
        standingCount = Math.Clamp(save.standing, 0, _blocks.Count);
        UpdateBuiltShare();
        if (save.lastOrdered < _blocks.Count - 1)
            SetLastOrdered(save.lastOrdered);
        else
        {
            DestroyVisualBlocks();
            ConfirmCompleteBuilding();
        }
    }
}
