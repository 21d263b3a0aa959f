namespace Tamberlyn.Game;

/// <summary>
/// Turns the local player's input into actions. With touch, or one button for both, a press uses and a hold hits or consumes.
/// With two buttons, the hit button only hits, and the use button's press and hold only use.
/// </summary>
public sealed partial class PlayerActions
{
    /// <summary>The kind of action that a hold is locked to.</summary>
    public enum Interaction { None, Consuming, Mining, Fighting, Building, Filling, Empting }

    /// <summary>Seconds between two placed blocks.</summary>
    const float _buildDelay = 0.1f;

    public Interaction interaction;

    /// <summary>The time of the latest action. The lock ends in the first frame without one.</summary>
    float pressTime;
    bool isNoInput;

    /// <summary>The press that began the current hold operated something, so the hold does nothing.</summary>
    bool isHoldSuppressed;

    // The earliest times of the next placement and hit.
    float _lastBuild;
    float _lastHit;

    /// <summary>The hit button was pressed before the next hit was possible. That hit follows, even if the button is released by then.</summary>
    bool isHitDue;

    InputActions? inputActions;

    /// <summary>Operates what is aimed at, or uses what is in hand once.</summary>
    void ActionPressClick(Ray ray) => Press(ray, isUseOnly: false);

    /// <summary>Called in every frame of a hold: eats, drinks, fills, charges, mines or fights.</summary>
    public void ActionHoldClick(Ray ray) => Hold(ray, isUseOnly: false);

    void ActionReleaseClick(Ray ray)
    {
        if (!player.IsNotNormalPlayer)
            TryShoot();
    }

    /// <summary>In creative play, takes the aimed block in hand. Test builds also log the cell.</summary>
    void ActionMiddleClick(Ray ray)
    {
        if (player.IsNotNormalPlayer)
            return;
        var hitInfo = GetHitInfo(ray);
        if (TryPlacePreviewBlock(hitInfo))
            return;
        if (Config.TestBuild)
            BlockInspector.GetBlockInfo(hitInfo);
        if (Entity.IsCreativePlay && hitInfo.interactedBlockData is { } block)
            player.playerInterface.quickbarView.OrNull()?.PickBlock(block);
    }

    /// <summary>The hit cooldown of what is in hand, in seconds.</summary>
    float GetItemSpeed() => PlayerEntity.GetHitDelay(player.HandData);

    void AnimateHitWithCd() => AnimateHitWithCd(GetItemSpeed());

    void AnimateHitWithCd(float delay)
    {
        _lastHit = Time.Now + delay;
        player.AnimateHit();
    }

    public void AnimateBuildWithCd()
    {
        _lastBuild = Time.Now + _buildDelay;
        player.AnimateHit();
    }

    /// <summary>Whether buttons act on the world. They don't while the pointer is free.</summary>
    internal bool CanInteract => player._defaultInput is not null && player.inputEnable && (Input.CursorLock || player._mobileInput.Exists()) && !Entity.stateData.IsDead;

    /// <summary>Polls the input. Called once per frame.</summary>
    internal void GetInteraction()
    {
        HandleShortcutKeys(CanInteract);
        if (CanInteract && PollInput(inputActions ??= new InputActions(this)))
            isNoInput = false;
        else
            NoInputAction();
        if (pressTime < Time.Now)
            interaction = Interaction.None;
    }

    /// <summary>Returns whether a button or finger is down.</summary>
    bool PollInput(InputActions actions)
    {
        if (player._mobileInput.Exists())
        {
            player._mobileInput.IsTouch(actions.Press);
            player._mobileInput.IsPress(actions.Hold, actions.Release);
            return !player._mobileInput.IsNoInput();
        }
        var (input, isRanged) = (player._defaultInput!, IsRangedWeapon());
        // Like any press, the first frame ends resting, sitting, fishing or dragging instead.
        if (!input.IsUseAndHitShared && Keys.Instance.hit.IsDown)
            isHoldSuppressed = player.ResetAnimatedInteraction();
        input.IsLeftMouseClick(input.IsUseAndHitShared ? actions.Press : actions.UsePress);
        // A ranged weapon strikes when clicked and charges when held. Anything else hits as soon as the button is down.
        if (isRanged && !input.IsUseAndHitShared)
            input.IsHitClick(actions.HitClick);
        input.IsLeftMouseHold(input.IsUseAndHitShared ? actions.Hold : actions.HitHold, actions.Release, isRanged || input.IsUseAndHitShared);
        if (isHitDue && !Keys.Instance.hit.IsHeld)
            input.TryPressAction(actions.HitHold);
        input.IsUseHold(actions.UseHold, actions.Release, isRanged);
        input.IsMiddleMouseDown(actions.Pick);
        return isHitDue || !input.IsNoInput();
    }

    void NoInputAction()
    {
        isHoldSuppressed = isHitDue = false;
        if (isNoInput)
            return;
        isNoInput = true;
        player.playerInterface.destructionView?.Hide();
        ResetInteractAnimations();
    }

    /// <summary>Returns true if the press operated something instead of using what is in hand.</summary>
    bool Press(Ray ray, bool isUseOnly)
    {
        if (player.IsNotNormalPlayer || player.ResetAnimatedInteraction())
            return true;
        var hitInfo = GetUseInfo(ray) with { isPressClick = true, isUseOnly = isUseOnly };
        if (TryPlacePreviewBlock(hitInfo))
            return false;
        if (hitInfo.isHitVehicle)
            InteractVehicle(hitInfo);
        if (hitInfo.isHitVehicle || Entity.IsInVehicle)
            return true;
        if (hitInfo.IsInteractBlock)
        {
            InteractBlock(hitInfo);
            return true;
        }
        // Only the master's edits of a creature or villager are saved.
        if (hitInfo.isHitEntity && (Entity.stateData.isCrouched || Keys.Instance.crouch.IsHeld) && Entity.IsCreativePlay && NetworkManager.IsMasterClient && player.playerInterface.TryShowCreatureConfig(hitInfo.Target))
            return true;
        if (hitInfo.IsInteractEntity && InteractEntity(hitInfo))
            return true;
        // From farther away, the click was meant for a block beside them.
        if (hitInfo.isHitEntity && hitInfo.hit.Distance <= Entity.configData.attackDistance && PlayerEntity.TryGetPlayer(hitInfo.Target, out var other) && CanOpenPlayerMenu(isUseOnly))
        {
            player.playerInterface.ShowPlayerMenu(other);
            return true;
        }
        pressTime = Time.Now;
        var held = player.HandData;
        // A tap may also hit, and the rod catches players from afar. Both have a reach of their own.
        if (isUseOnly ? held == ItemDataBase.Instance!.rod : held is not ItemFoodData)
            hitInfo = GetHitInfo(ray) with { isPressClick = true, isUseOnly = isUseOnly };
        if (held is ItemData item)
            ItemInHandsAction(hitInfo, item);
        else
            BlockInHandAction(hitInfo, held as BlockData);
        // It replaces any notice about the block behind the animal.
        if (hitInfo.isHitEntity && (held is ItemFoodData || isUseOnly && held is not ItemRangedData))
            ShowTamingFood(hitInfo.Target, held as ItemFoodData);
        else if (isUseOnly && hitInfo.isHitBlock && held is not ItemSeedData)
            ShowGrowth(hitInfo.blockDestroyPos);
        return false;
    }

    /// <summary>Whether a press operates the vehicle, block or trader. Holding the button then doesn't use what is in hand.</summary>
    internal static bool IsOperable(HitInfo hit) => hit.isHitVehicle || hit.IsInteractBlock
        || hit.IsInteractEntity && CharacterEntity.TryGetCharacter(hit.Target, out var villager) && villager.character is { isDead: false, data.tradeDatabase: not null };

    /// <summary>
    /// False if what is in hand has a use of its own. A tap also hits, so with a weapon or tool, or in a battle, it stays an attack.
    /// Food is only eaten by a hold, so a tap with it opens the menu.
    /// </summary>
    bool CanOpenPlayerMenu(bool isUseOnly) =>
        player.HandData is not (ItemRangedData or ItemPotionData) && player.HandData != ItemDataBase.Instance!.rod
        && (isUseOnly ? player.HandData is not ItemFoodData : player.HandData is not (ItemWeaponData or ItemToolsData) && WorldEntity.Instance is not { mode: WorldMode.Battle });

    void Hold(Ray ray, bool isUseOnly)
    {
        if (player.IsNotNormalPlayer || Entity.IsInVehicle || isUseOnly && isHoldSuppressed)
            return;
        var hitInfo = GetHitInfo(ray) with { isHoldClick = true, isUseOnly = isUseOnly };
        if (TryPlacePreviewBlock(hitInfo))
            return;
        if (player.HandData is ItemData item)
            ItemInHandAction(hitInfo, item);
        else
            BlockInHandAction(hitInfo, null);
    }

    /// <summary>Hits with whatever is in hand.</summary>
    void HitWithButton(Ray ray, bool isHold)
    {
        // Building mode has no pace to keep, and a late hit could break another block than the one clicked.
        if (Keys.Instance.hit.IsDown && Entity.IsCreativePlay)
            _lastHit = 0;
        isHitDue = Time.Now <= _lastHit && (isHitDue || Keys.Instance.hit.IsDown);
        if (!player.IsNotNormalPlayer && !Entity.IsInVehicle && !isHoldSuppressed)
            BlockInHandAction(GetHitInfo(ray) with { isHoldClick = isHold, isPressClick = !isHold }, null);
    }

    /// <summary>Places the block, or hits if there is none.</summary>
    void BlockInHandAction(HitInfo hitInfo, BlockData? blockData)
    {
        pressTime = Time.Now;
        if (TryPlacePreviewBlock(hitInfo))
            return;
        if (blockData is null)
            HitSomething(hitInfo);
        else
            BuildBlockOrHit(hitInfo, blockData);
    }

    /// <summary>False if the current hold is locked to another kind of action.</summary>
    bool TryLockInteraction(Interaction kind)
    {
        if (interaction == Interaction.None)
            interaction = kind;
        return interaction == kind;
    }

    /// <summary>The input callbacks, created once so that polling doesn't allocate.</summary>
    sealed class InputActions(PlayerActions actions)
    {
        public readonly Action<Ray> Press = actions.ActionPressClick;
        public readonly Action<Ray> Hold = actions.ActionHoldClick;
        public readonly Action<Ray> Release = actions.ActionReleaseClick;
        public readonly Action<Ray> Pick = actions.ActionMiddleClick;
        public readonly Action<Ray> HitClick = ray => actions.HitWithButton(ray, isHold: false);
        public readonly Action<Ray> HitHold = ray => actions.HitWithButton(ray, isHold: true);
        public readonly Action<Ray> UsePress = ray => actions.isHoldSuppressed = actions.Press(ray, isUseOnly: true);
        public readonly Action<Ray> UseHold = ray => actions.Hold(ray, isUseOnly: true);
    }
}
