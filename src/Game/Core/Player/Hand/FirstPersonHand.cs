namespace Tamberlyn.Game;

/// <summary>The local player's arm in first person, and the model of what it holds. The body's own hand casts the shadow and appears in portraits.</summary>
public sealed class FirstPersonHand(LocalPlayer player)
{
    bool isVisible = true;
    HeldPoses.Entry? poses;
    FirstPersonArm? arm;

    /// <summary>Null if the hand is empty.</summary>
    public SceneObject? Model { get; private set; }

    public void AddArm() => arm = FirstPersonArm.Build(player.firstPersonHandHolder!.Parent!, player.Entity.renderData);

    /// <summary>Follows the look of the body.</summary>
    public void Dress() => arm?.Dress(player.Entity.renderData);

    public void SetVisible(bool value)
    {
        isVisible = value;
        Model.OrNull()?.SetActive(value);
    }

    /// <summary>Replaces the model with that of what the player holds now.</summary>
    public void Rebuild()
    {
        var hand = player.Entity.hand;
        EngineObject.Destroy(Model);
        Model = null;
        arm?.SetOffset(default);
        if (hand.Data is not null)
        {
            poses = HeldPoses.Get(hand.Data);
            Model = hand.BuildModel(player.firstPersonHandHolder!, isFirstPerson: true);
            SetVisible(isVisible);
        }
        player.Entity.animator.hands.OrNull()?.Play("equip", layer: 1);
    }

    /// <summary>Moves the weapon between its rest pose (0) and its drawn pose (1).</summary>
    public void SetDrawProgress(float progress, Vector3 offset)
    {
        if (!Model.Exists() || poses is not { drawn: { } drawn, first: var rest })
            return;
        Model.Transform.LocalPosition = Vector3.Lerp(rest.position, drawn.position, progress) + offset;
        arm?.SetOffset(Model.Transform.LocalPosition - rest.position);
        Model.Transform.LocalRotation = Quaternion.Slerp(Angles.FromEuler(rest.rotation), Angles.FromEuler(drawn.rotation), progress);
    }

    /// <summary>Where the tip of the held item appears in the world. The camera that draws the hands has a field of view of its own.</summary>
    public Vector3 GetTip()
    {
        var (eyes, hands) = (player.cameras.FirstPerson, player.cameras.Hands);
        var tip = eyes.Transform.InverseTransformPoint(HeldModel.GetTip(Model!).Position);
        var zoom = MathF.Tan(eyes.FieldOfView * Angles.ToRadians / 2) / MathF.Tan(hands.FieldOfView * Angles.ToRadians / 2);
        return eyes.Transform.TransformPoint(tip * new Vector3(zoom, zoom, 1));
    }
}
