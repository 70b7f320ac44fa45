// Makes the types of Vant's components known to templates.
import 'vant'
