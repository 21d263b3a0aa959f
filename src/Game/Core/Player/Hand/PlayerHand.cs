namespace Tamberlyn.Game;

/// <summary>
/// The block or item in a player's hand, and its models. The local player has one for each view, because the body also casts a shadow and
/// appears in portraits while the view is first person.
/// </summary>
public sealed class PlayerHand(PlayerEntity player)
{
    bool isOutdated;
    bool isVisible = true;
    FishingRodRenderingHelper? line;
    HeldPoses.Entry? poses;
    FirstPersonArm? arm;

    /// <summary>Raised when the models have been replaced. They have no light yet.</summary>
    public Action? Rebuilt { get; init; }

    /// <summary>Null for an empty hand.</summary>
    public BaseData? Data { get; private set; }
    public bool IsEnchanted { get; private set; }

    public Transform FirstPersonHolder { get; set; } = null!;
    public Transform ThirdPersonHolder { get; set; } = null!;

    /// <summary>The model in the figure's hand; null if the hand is empty.</summary>
    public SceneObject? Model { get; private set; }

    /// <summary>Local player only.</summary>
    public SceneObject? FirstPersonModel { get; private set; }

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

    public void AddArm(PlayerRenderData body) => arm = FirstPersonArm.Build(FirstPersonHolder.Parent!, body);

    public void DressArm(PlayerRenderData body) => arm?.Dress(body);

    /// <summary>The models follow at the next <see cref="Refresh"/>, so that a burst of changes builds them once. False if nothing changes.</summary>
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
        FirstPersonModel.OrNull()?.SetActive(value);
    }

    public void Refresh()
    {
        if (!isOutdated || !WorldEntity.IsGameReady)
            return;
        isOutdated = false;
        EngineObject.Destroy(Model);
        EngineObject.Destroy(FirstPersonModel);
        EngineObject.Destroy(line.OrNull()?.SceneObject);
        (Model, FirstPersonModel, line) = (null, null, null);
        arm?.SetOffset(default);
        if (Data is not null)
            Build(Data);
        Rebuilt?.Invoke();
    }

    /// <summary>Attaches the fishing line to the rod that is on screen.</summary>
    /// <param name="eyes">The first-person camera, if that view is on screen.</param>
    /// <param name="hands">The camera that draws the hands, which has a field of view of its own.</param>
    public void UpdateLine(Camera? eyes, Camera? hands)
    {
        if (!line.Exists())
            return;
        if (eyes is null)
        {
            line.Transform.Position = HeldModel.GetTip(Model!).Position;
            return;
        }
        var tip = eyes.Transform.InverseTransformPoint(HeldModel.GetTip(FirstPersonModel!).Position);
        var zoom = MathF.Tan(eyes.FieldOfView * Angles.ToRadians / 2) / MathF.Tan(hands!.FieldOfView * Angles.ToRadians / 2);
        line.Transform.Position = eyes.Transform.TransformPoint(tip * new Vector3(zoom, zoom, 1));
    }

    /// <summary>Moves the first-person weapon between its rest pose (0) and its drawn pose (1).</summary>
    public void SetDrawProgress(float progress, Vector3 offset)
    {
        if (!FirstPersonModel.Exists() || poses is not { drawn: { } drawn, first: var rest })
            return;
        FirstPersonModel.Transform.LocalPosition = Vector3.Lerp(rest.position, drawn.position, progress) + offset;
        arm?.SetOffset(FirstPersonModel.Transform.LocalPosition - rest.position);
        FirstPersonModel.Transform.LocalRotation = Quaternion.Slerp(Angles.FromEuler(rest.rotation), Angles.FromEuler(drawn.rotation), progress);
    }

    void Build(BaseData data)
    {
        poses = HeldPoses.Get(data);
        Model = BuildModel(data, ThirdPersonHolder, isFirstPerson: false);
        if (player.IsMine)
            FirstPersonModel = BuildModel(data, FirstPersonHolder, isFirstPerson: true);
        if (IsHoldingRod)
            line = new SceneObject("Line", player.Transform).Add<FishingRodRenderingHelper>();
        SetVisible(isVisible);
    }

    SceneObject BuildModel(BaseData data, Transform holder, bool isFirstPerson)
    {
        var held = HeldModel.Build(data, IsEnchanted, holder, isFirstPerson);
        held.Get<TorchInHandsHelper>()?.Init(player);
        return held;
    }
}
