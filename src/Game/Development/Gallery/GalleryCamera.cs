/*
 * Creates the main camera with the listener and moves it each frame. The view direction is kept in
 * lookAngles and written to the transform before the movement, which therefore follows the new
 * direction.
 */
namespace Tamberlyn.Game;

/// <summary>A fly camera: WASD moves, and the mouse looks around while the right button is held.</summary>
sealed class GalleryCamera : Component
{
    const float Speed = 6;
    /// <summary>
    /// Degrees: X turns sideways and Y tilts.
    /// </summary>
    Vector2 lookAngles = new(0, -8);

    public static void Build()
    {
        var holder = new SceneObject("Camera");
        holder.Transform.Position = new Vector3(0, 2, -7);
        var camera = holder.Add<Camera>();
        camera.IsMain = true;
        camera.PostProcessing = true;
        holder.Add<AudioListener>();
        holder.Add<GalleryCamera>();
    }

    protected override void OnFrame()
    {
        if (Input.GetMouse(1))
            lookAngles += new Vector2(Input.Axis("Mouse X"), Input.Axis("Mouse Y")) * 3;
        // Stops just short of vertical, so the view can't tip over.
        lookAngles.Y = Math.Clamp(lookAngles.Y, -89, 89);
        Transform.Euler = new Vector3(-lookAngles.Y, lookAngles.X, 0);
        // Typing blocks the movement keys but not looking around.
        if (EventSystem.IsTyping)
            return;
        var direction = Transform.Right * Input.Axis("Horizontal") + Transform.Forward * Input.Axis("Vertical");
        Transform.Position += direction * (Speed * Time.Delta);
    }
}
