namespace Tamberlyn.Game;

/// <summary>Maps mouse and touch input to interactions with the world.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>Seconds between two placed blocks, and between two hits.</summary>
    const float _buildDelay = 0.1f;
    const float _blockHitDelay = 0.3f;

    /// <summary>Speed multiplier of the day-night cycle while fast-forwarding.</summary>
    const float FastForwardSpeed = 60;

    /// <summary>The kind of action that a hold is locked to.</summary>
    public enum Interaction { None, Consuming, Mining, Fighting, Building, Filling, Empting }

    public Interaction interaction;

    float _lastBuild;
    float _lastHit;
    bool isFastForwarding;

    Action<Ray>? useAction;
    Action<Ray>? hitAction;
    Action<Ray>? pickAction;

    /// <summary>Called once per frame.</summary>
    void UpdateInteraction()
    {
        var canInteract = _defaultInput is not null && inputEnable && (Input.CursorLock || _mobileInput.Exists()) && !stateData.IsDead;
        SetFastForward(canInteract && KeyboardInput.IsInputEnable() && Keys.Instance.passTime.IsHeld);
        if (!canInteract)
            return;
        useAction ??= ray => UseOrPlaceBlock(RaycastBlocks(ToAimRay(ray)));
        hitAction ??= ray => HitBlock(RaycastBlocks(ToAimRay(ray)));
        if (_mobileInput.Exists())
        {
            _mobileInput.IsTouch(useAction);
            _mobileInput.IsPress(hitAction, null);
            return;
        }
        _defaultInput!.IsLeftMouseClick(useAction);
        _defaultInput.IsLeftMouseHold(hitAction, null);
        _defaultInput.IsMiddleMouseDown(pickAction ??= ray => PickBlock(RaycastBlocks(ToAimRay(ray))));
    }

    void UseOrPlaceBlock(HitInfo hit)
    {
        if (!CanBuild())
            return;
        _lastBuild = Time.Now + _buildDelay;
        if (hit.isHitBlock && InteractBlock(hit))
            return;
        if (TryConsumeHandItem())
            return;
        if (!hit.isHitBlock)
            return;
        AnimateHit();
        if (HandData is ItemData item)
            ItemInHandsAction(hit, item);
        else
            BuildBlock(RetargetIfPlant(hit), HandData as BlockData);
    }

    /// <summary>Aiming at a plant places the block in the plant's cell, replacing it.</summary>
    static HitInfo RetargetIfPlant(HitInfo hit) => IsPlant(hit.blockDestroyPos)
        ? hit with { blockBuildPos = hit.blockDestroyPos, blockDestroyPos = hit.blockDestroyPos + Vector3Int.Down, face = Face.BlockSide.Top, isHitUpperSide = false }
        : hit;

    static bool IsPlant(Vector3Int cell) => BlockDataBase.Get(BlockProvider.GetIgnorePerlin(cell)) is { shape: BlockShape.Plant, passability: BlockPassability.Passable };

    /// <summary>Starts or stops fast-forwarding. Master only, as its clock is authoritative. Opening a menu also stops it.</summary>
    void SetFastForward(bool isEnabled)
    {
        if (isEnabled == isFastForwarding || !NetworkManager.IsMasterClient)
            return;
        isFastForwarding = isEnabled;
        LightDayNight.Instance.OrNull()?.SetTimeSpeed(isEnabled ? FastForwardSpeed : 1);
    }

    void PickBlock(HitInfo hit)
    {
        if (hit.isHitBlock && BlockDataBase.Get(BlockProvider.GetIgnorePerlin(hit.blockDestroyPos)) is { } block)
            playerInterface.OrNull()?.quickbarView.OrNull()?.PickBlock(block);
    }
}
