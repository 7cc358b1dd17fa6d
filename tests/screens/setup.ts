import '@/look/kit.css'
import '@/look/theme.css'
import '@/look/shapes.css'
import '@/shell/base.css'
