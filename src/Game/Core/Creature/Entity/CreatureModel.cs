namespace Tamberlyn.Game;

/// <summary>The visible model of a creature.</summary>
public sealed class CreatureModel : Component
{
    // The animator's "Speed" is in leg lengths per second, so that the feet of any size of creature keep to the ground.
    static readonly FloatRange walkPace = new(0.7f, 6.5f), runPace = new(1.5f, 20);

    CreatureData data = null!;

    /// <summary>The seat of a rider; null if the creature can't be ridden.</summary>
    public Transform? riderHolder;

    public Figure Figure { get; private set; } = null!;

    /// <summary>Its legs are too short to keep up with its walking speed in the walk clip.</summary>
    public bool TrotsInsteadOfWalking => data.creatureType == CreatureData.CreatureType.Animal && data.walkSpeed / data.HipHeight > walkPace.Max;

    public static CreatureModel Build(CreatureData data, Transform parent)
    {
        var figure = data.LoadModel().Build(parent);
        figure.Transform.LocalScale = new(data.modelSize);
        var model = figure.SceneObject.Add<CreatureModel>();
        (model.Figure, model.data) = (figure, data);
        if (!data.canBeMounted)
            return model;
        model.riderHolder = figure.FindBone(CreatureData.RiderBone);
        if (model.riderHolder is null)
        {
            model.riderHolder = new SceneObject(CreatureData.RiderBone, parent).Transform;
            model.riderHolder.LocalPosition = data.SeatPosition;
        }
        return model;
    }

    /// <summary>Matches the walk or run clip to a speed in blocks per second.</summary>
    public void SetSpeed(float speed, bool isRunning)
    {
        var pace = isRunning ? runPace : walkPace;
        Figure.Animator?.SetFloat("Speed", Math.Clamp(speed / data.HipHeight, pace.Min, pace.Max));
    }
}
