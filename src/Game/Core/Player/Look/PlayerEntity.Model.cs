using System.Collections;

namespace Tamberlyn.Game;

/// <summary>Sets up and updates everything that is seen and heard of a player, and decides when the model is shown.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>A new player stays hidden while it is being put on the ground.</summary>
    const float AppearDelaySeconds = 3;
    /// <summary>The time that the death animation gets before the model is taken out of the world.</summary>
    internal const float DeathAnimationSeconds = 1;

    const float MinModelLight = 0.25f;

    /// <summary>A revived remote player stays hidden until its new position has arrived.</summary>
    const float ReappearDelaySeconds = 1;

    /// <summary>Half the width of a figure, plus the distance from which the camera draws.</summary>
    const float CameraClearance = 0.45f;

    /// <summary>The third-person model.</summary>
    public SceneObject? model;

    /// <summary>The eye position for the current stance.</summary>
    public Transform? headTransform;

    public Vector3 cameraLocalPositionStand = new(0, 1.62f, 0);
    public Vector3 cameraLocalPositionCrounch = new(0, 1.17f, 0);

    /// <summary>Unlike <see cref="isModelTurnedOn"/>, false while the camera is inside the model.</summary>
    bool isModelDrawn = true;

    float appearTime;

    /// <summary>When a dead remote player disappears.</summary>
    float vanishTime;
    internal ModelLight? recordedLight;

    /// <summary>The creature whose shape the player has taken, if any.</summary>
    Figure? shiftedForm;

    /// <summary>Takes the portraits of this player, as the victim or as the killer.</summary>
    public DeathCameraController DeathCameraController { get; set; } = null!;

    public bool isModelTurnedOn { get; private set; } = true;

    /// <summary>Runs on every peer, after the local player's UI is built.</summary>
    void InitPresentation()
    {
        appearTime = Time.Now + AppearDelaySeconds;
        ReloadShader();
        SubscribeSounds();
        TurnedInto += SpawnModel;
        if (IsMine)
            Local.InitPresentation();
        else
        {
            UpdateSkinSelf();
            ShowArmor();
            OnNetworkPosesChanged(0, NetworkPoses);
            Died += () => StartRoutine(Vanish());
            Revived += DelayReappearance;
            StartRoutine(vehicleInteraction.UseVehicleDelayed());
        }
        SetVisibleMesh(false);
    }

    void UpdatePresentation()
    {
        if (!WorldEntity.IsGameReady)
            return;
        var isNear = IsPlayerNear();
        var isShown = isNear && Time.Now >= appearTime && stateData.visible && !PermaInvisible
            && (IsMine ? isNetDied || !Local.cameras.IsInsideBody : !isNetDied || Time.Now < vanishTime);
        SetVisibleMesh(isShown && shiftedForm is null);
        shiftedForm?.SceneObject.SetActive(isShown);
        UpdateNickLabel(isShown);
        RefreshObjectInHands();
        hand.UpdateLine(Local is { is3DCameraActive: false } ? Local.firstPersonHand : null);
        UpdateDerivedParameters();
        if (IsMine)
        {
            Local.emotePortrait!.Update(isAllowed: Local.viewState == PlayerViewState.First && !isNetDied);
            Local.firstPersonHandHolder!.Parent!.SceneObject.SetActive(!isNetDied && shiftedForm is null && !IsInVehicle);
        }
        if (!isNear)
            return;
        LitCharacter();
        if (!PermaInvisible && Local is not { IsHoldingManualPreview: true } && !IsInVehicle)
            sounds.UpdateSteps();
    }

    /// <summary>Players can walk through each other. From inside, a figure would be a few loose surfaces across the screen, so it isn't drawn.</summary>
    internal bool IsAroundCamera => Camera.Main is { } view && Vector3.Abs(view.Transform.Position - Transform.Position - Vector3.UnitY) is { X: < CameraClearance, Y: < 1, Z: < CameraClearance };

    void SetVisibleMesh(bool value)
    {
        isModelTurnedOn = value;
        var isDrawn = value && (IsMine || !IsAroundCamera);
        if (isDrawn == isModelDrawn)
            return;
        isModelDrawn = isDrawn;
        renderData.SetVisible(isDrawn);
        thirdPersonHandHolder!.SceneObject.SetActive(isDrawn);
    }

    /// <summary>Tints the model and what it holds with the light at the head.</summary>
    void LitCharacter()
    {
        var light = ModelLight.At(Vector3Int.CellOf(Transform.Position + Vector3.UnitY), MinModelLight, ModelLight.MoonLight);
        // Daylight changes a little in every frame at dusk and when a storm begins, and SlotModel.SetLight allocates.
        if (recordedLight is { } previous && !light.IsVisiblyDifferent(previous))
            return;
        recordedLight = light;
        renderData.SetLight(light);
        if (shiftedForm is not null)
            light.ApplyTo(shiftedForm.Renderer.Material!);
        SlotModel.SetLight(holdGO, light);
        SlotModel.SetLight(Local?.firstPersonHand.Model, light);
    }

    void DelayReappearance()
    {
        if (!isModelTurnedOn)
            appearTime = Time.Now + ReappearDelaySeconds;
    }

    IEnumerator Vanish()
    {
        vanishTime = Time.Now + DeathAnimationSeconds;
        yield return Wait.Seconds(DeathAnimationSeconds);
        if (isNetDied)
            SpawnDestroyParticle();
    }

    /// <summary>Replaces the model with a creature's.</summary>
    void SpawnModel(byte creatureId)
    {
        if (CreatureDataBase.Get(creatureId) is not { } data)
            return;
        Destroy(shiftedForm?.SceneObject);
        shiftedForm = CreatureModel.Build(data, Transform).Figure;
        RenderLayers.SetLayer(shiftedForm.Transform, model!.Layer);
        recordedLight = null;
    }
}
