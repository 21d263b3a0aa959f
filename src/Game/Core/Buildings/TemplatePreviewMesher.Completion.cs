using System.Collections;

namespace Tamberlyn.Game;

/// <summary>The camera orbit around a finished building.</summary>
public sealed partial class TemplatePreviewMesher
{
    /// <summary>In degrees per second.</summary>
    public float completeRotationSpeed = 75;

    /// <summary>The camera's distance (x) and height (y) per cell of the building's size, and what is added to them.</summary>
    public Vector2 orbitMultiplier = new(1.25f, 1.25f), orbitOffset = new(3, 0);

    /// <summary>The orbit runs until this is cleared.</summary>
    public bool orbitExpose;

    public void ConfirmCompleteBuilding()
    {
        if (_structure is not { } structure)
            return;
        CleanUp(unsubscribe: false);
        buildingInfo = null;
        SetCameraActive(true);
        ManualBuildingCardView.Instance?.ShowCompletion();
        AudioManager.Instance.PlaySound(Assets.Load<AudioClip>("Sounds/Interface/building_complete"));
        StartRoutine(Orbit(structure));
    }

    IEnumerator Orbit(StructureData structure)
    {
        orbitExpose = true;
        var offset = orbitOffset + orbitMultiplier * new Vector2(Math.Max(structure.sizeX, structure.sizeZ), structure.sizeY);
        Player?.DisableCamera();
        Player?.Entity.SetHandObjectVisible(false);
        for (var angle = 0f; orbitExpose && Player is { Entity.stateData.IsDead: false }; angle += completeRotationSpeed * Time.Delta)
        {
            var target = GetStructureLookTarget();
            var path = target - Transform.Position - Vector3.Transform(new Vector3(-offset.X, offset.Y, 0), Angles.FromEuler(0, angle, 0));
            view.Place(_camera, GetBounds(structure), target, path, path.Length());
            yield return null;
        }
        orbitExpose = false;
        var handlers = OnSuccessfulManualBuild;
        HidePreview();
        Player?.EnableCamera();
        SafeEvent.Raise(handlers);
    }
}
