namespace Tamberlyn.Game;

/// <summary>The block or item in a player's hand, and its model in the figure's hand. The local player has another one in first person.</summary>
public sealed class PlayerHand(PlayerEntity player)
{
    bool isOutdated;
    bool isVisible = true;
    FishingRodRenderingHelper? line;

    /// <summary>Raised when the model has been replaced. It has no light yet.</summary>
    public Action? Rebuilt { get; init; }

    /// <summary>Null for an empty hand.</summary>
    public BaseData? Data { get; private set; }

    /// <summary>The id of what is held; 0 for an empty hand.</summary>
    public int Id => Data?.GetID() ?? 0;

    public bool IsEnchanted { get; private set; }

    public Transform ThirdPersonHolder { get; set; } = null!;

    /// <summary>The model in the figure's hand; null if the hand is empty.</summary>
    public SceneObject? Model { get; private set; }

    public bool IsHoldingRod => Data is not null && Data == ItemDataBase.Instance?.rod;

    /// <summary>The line of the held rod; null without one.</summary>
    public FishingRodRenderingHelper? Line
    {
        get
        {
            Refresh();
            return line.OrNull();
        }
    }

    /// <summary>The model follows at the next <see cref="Refresh"/>, so that a burst of changes builds it once. False if nothing changes.</summary>
    public bool TrySet(BaseData? data, bool isEnchanted)
    {
        if ((data, isEnchanted) == (Data, IsEnchanted))
            return false;
        (Data, IsEnchanted, isOutdated) = (data, isEnchanted, true);
        return true;
    }

    public void SetVisible(bool value)
    {
        isVisible = value;
        Model.OrNull()?.SetActive(value);
    }

    public void Refresh()
    {
        if (!isOutdated || !WorldEntity.IsGameReady)
            return;
        isOutdated = false;
        EngineObject.Destroy(Model);
        EngineObject.Destroy(line.OrNull()?.SceneObject);
        (Model, line) = (null, null);
        if (Data is not null)
            Build();
        Rebuilt?.Invoke();
    }

    /// <summary>Attaches the fishing line to the rod that is on screen.</summary>
    /// <param name="firstPerson">Null in third person and for other players.</param>
    public void UpdateLine(FirstPersonHand? firstPerson)
    {
        if (line.Exists())
            line.Transform.Position = firstPerson?.GetTip() ?? HeldModel.GetTip(Model!).Position;
    }

    internal SceneObject BuildModel(Transform holder, bool isFirstPerson)
    {
        var held = HeldModel.Build(Data!, IsEnchanted, holder, isFirstPerson);
        held.Get<TorchInHandsHelper>()?.Init(player);
        return held;
    }

    void Build()
    {
        Model = BuildModel(ThirdPersonHolder, isFirstPerson: false);
        if (IsHoldingRod)
            line = new SceneObject("Line", player.Transform).Add<FishingRodRenderingHelper>();
        SetVisible(isVisible);
    }
}
