namespace Tamberlyn.Game;

/// <summary>The visible model of a creature.</summary>
public sealed class CreatureModel : Component
{
    /// <summary>The seat of a rider; null if the creature can't be ridden.</summary>
    public Transform? riderHolder;

    public Figure Figure { get; private set; } = null!;

    public static CreatureModel Build(CreatureData data, Transform parent)
    {
        var figure = data.LoadModel().Build(parent);
        figure.Transform.LocalScale = new(data.modelSize);
        var model = figure.SceneObject.Add<CreatureModel>();
        model.Figure = figure;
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
}
